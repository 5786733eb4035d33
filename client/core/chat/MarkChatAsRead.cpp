#include "client/core/chat/MarkChatAsRead.h"

#include "base/JsonLists.h"
#include "client/core/chat/UserChatModel.h"
#include "client/framework/sockets/SocketService.h"

namespace quill {

INJECTABLE(MarkChatAsRead)

void MarkChatAsRead::execute(const std::vector<std::string>& guids) {
    if (guids.empty()) return;
    socket_->send(ServerName::CHAT_SERVER, "markChatsRead",
                  std::make_shared<json::object>(json::object{{"guidList", writeList(guids)}}));
    chats_->markAsRead(guids);
}

}  // namespace quill
