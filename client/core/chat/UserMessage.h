#pragma once

#include <memory>
#include <string_view>

#include "base/Listed.h"

namespace quill {

/// A line of a chat.
struct UserMessage : Listed<UserMessage> {
    /// Whoever has written a message has read it.
    bool getMarkedAsRead(std::string_view userId) const { return sender == userId || markedAsRead; }

    std::string guid;
    std::string sender;  // the ids of both accounts
    std::string target;
    std::string message;   // as it was typed
    double timestamp = 0;  // seconds since 1970
    bool markedAsRead = false;
    /// The server has yet to confirm that it knows the message.
    bool pending = false;
};
BOOST_DESCRIBE_STRUCT(UserMessage, (), (sender, message, guid, target, timestamp, markedAsRead))

using UserMessagePtr = std::shared_ptr<UserMessage>;

}  // namespace quill
