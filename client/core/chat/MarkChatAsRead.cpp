/*
 * Tells the chat server which messages the player has read, then marks the same ones in
 * UserChatModel without waiting for an answer.
 */
#include "client/core/chat/MarkChatAsRead.h"

#include "base/JsonLists.h"
#include "client/core/chat/UserChatModel.h"
#include "client/framework/sockets/SocketService.h"
#include "wire/messages/Friends.h"

namespace quill {

INJECTABLE(MarkChatAsRead)

void MarkChatAsRead::execute(const std::vector<std::string>& guids) {
    if (guids.empty()) return;
    socket_->send(ServerName::CHAT_SERVER, wire::MarkChatsRead{guids});
    chats_->markAsRead(guids);
}

}  // namespace quill
