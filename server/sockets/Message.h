#pragma once

#include <cstddef>
#include <string>
#include <string_view>

#include "base/Received.h"
#include "platform/data/Bytes.h"
#include "platform/data/JsonFwd.h"
#include "platform/data/Result.h"
#include "wire/Record.h"

namespace server {

/// What clients make up to name something: a request, a run of theirs, a chat message.
inline constexpr std::size_t LONGEST_ID = 64;

struct Message {
    /// As the client wrote it.
    std::string text;
    quill::Received fields;
};

/// An error also for a message whose text is longer than allowed.
platform::Result<Message> readMessage(platform::BytesView payload, std::size_t longest);

/// The frame in which a message goes to a client.
platform::Bytes writeMessage(std::string_view route, json::object message);

}  // namespace server
