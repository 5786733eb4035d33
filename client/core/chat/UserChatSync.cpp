/*
 * Requests the account's chats and repeats the request on a timer until an answer for this account
 * has come. It only notes whose chats arrived and doesn't store them.
 */
#include "client/core/chat/UserChatSync.h"

#include "base/Received.h"
#include "client/core/account/User.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/sockets/SocketService.h"

namespace quill {

INJECTABLE(UserChatSync)

namespace {

constexpr double PATIENCE = 12;  // seconds; the line may break before the answer

}  // namespace

void UserChatSync::postConstruct() {
    socket_->addListener(life_, this, &UserChatSync::onChats);
    listen(UserEvent::CHANGED, &UserChatSync::forget);
}

// The id is compared too, so an answer for a former account doesn't count as loaded.
bool UserChatSync::isLoaded() const { return user_->hasId() && loadedFor_ == user_->userId(); }

void UserChatSync::execute() {
    // Also ends the repeating, since the timer is only restarted below.
    if (isLoaded() || !user_->hasId()) return;
    socket_->removeBacklog(ServerName::CHAT_SERVER, wire::RequestAllChats::ROUTE);
    socket_->send(ServerName::CHAT_SERVER, wire::RequestAllChats());
    restart(PATIENCE, &UserChatSync::execute);
}

void UserChatSync::onChats(const wire::AllChats& all) { loadedFor_ = all.userId; }

}  // namespace quill
