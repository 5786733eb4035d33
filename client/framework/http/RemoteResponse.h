#pragma once

#include <boost/json/value.hpp>
#include <optional>
#include <string>
#include <string_view>

#include "platform/data/JsonFwd.h"

namespace quill {

/// What the server's reply to a request says: its data and further messages, or why there are none.
struct RemoteResponse {
    json::value data;
    json::value messages;  // a list of routes with their data, or null
    std::string error;     // empty for a good reply
    std::string errorCode;

    /// Whether the server has asked to come back later.
    bool isBusy = false;

    bool failed() const { return !error.empty(); }
};

class RemoteResponseParser {
public:
    /// Without a text there was no reply.
    static RemoteResponse parse(const std::optional<std::string>& text);
};

}  // namespace quill
