#pragma once

#include <string>
#include <vector>

#include "base/Inject.h"

namespace quill {

class SocketService;
class UserChatModel;

/// The player has seen these messages.
class MarkChatAsRead {
public:
    void execute(const std::vector<std::string>& guids);

private:
    Inject<SocketService> socket_;
    Inject<UserChatModel> chats_;
};

}  // namespace quill
