#pragma once

#include <memory>
#include <string_view>

#include "wire/messages/Friends.h"

namespace quill {

/// A line of a chat.
struct UserMessage : wire::ChatMessage {
    /// Whoever has written a message has read it.
    bool getMarkedAsRead(std::string_view userId) const { return sender == userId || markedAsRead; }

    /// The server has yet to confirm that it knows the message.
    bool pending = false;
};

using UserMessagePtr = std::shared_ptr<UserMessage>;

}  // namespace quill
