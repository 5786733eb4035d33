#include "client/core/chat/SendChatMessage.h"

#include <algorithm>

#include "base/JsonLists.h"
#include "base/Received.h"
#include "client/core/account/User.h"
#include "client/core/chat/UserChatModel.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/sockets/SocketService.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/framework/storage/ILocalStorage.h"
#include "platform/data/Random.h"
#include "platform/tween/Clock.h"

namespace quill {

INJECTABLE(SendChatMessage)

namespace {

constexpr const char* ROUTE = "sendChatMessage";
constexpr const char* REPO = "unsentChat";
constexpr double PATIENCE = 10;  // seconds before a message is sent again
constexpr double NEXT_LOOK = 12;

}  // namespace

void SendChatMessage::postConstruct() {
    socket_->addListener("confirmChatMessageSent", life_, this, &SendChatMessage::onConfirmed);
    listen(UserEvent::CHANGED, &SendChatMessage::changeAccount);
}

void SendChatMessage::execute(const std::string& text, const std::string& target) {
    changeAccount();
    const auto message = std::make_shared<UserMessage>();
    message->sender = user_->userId();
    message->guid = platform::secretText(16);
    message->target = target;
    message->message = text;
    message->timestamp = double(clock_->wallTime()) / 1000;
    chats_->addPendingSendMessage(message);
    sound_->playSound(SoundKey::CHAT_SEND);
    queue_.push_back({message});
    keep();
    process();
}

void SendChatMessage::process() {
    if (queue_.empty()) return;
    const auto& sentAt = queue_.front().sentAt;
    if (!sentAt || clock_->seconds() - *sentAt > PATIENCE) sendFirst();
    restart(NEXT_LOOK, &SendChatMessage::process);
}

void SendChatMessage::sendFirst() {
    auto& [message, sentAt] = queue_.front();
    sentAt = clock_->seconds();
    // While the line is down, the last attempt still waits there.
    socket_->removeBacklog(ServerName::CHAT_SERVER, ROUTE);
    socket_->send(ServerName::CHAT_SERVER, ROUTE,
                  std::make_shared<json::object>(json::object{{"targetUser", message->target},
                                                              {"guid", message->guid},
                                                              {"message", message->message}}));
}

void SendChatMessage::onConfirmed(const platform::Message& message) {
    const Received confirmed(message);
    const std::string guid = confirmed.text("guid");
    chats_->releasePendingMessage(guid, confirmed.text("targetUser"));
    const auto erased =
        std::erase_if(queue_, [&](const Waiting& each) { return each.message->guid == guid; });
    if (erased > 0) keep();
    process();
}

void SendChatMessage::showWaiting() {
    changeAccount();
    for (const Waiting& each : queue_) {
        const auto& shown = chats_->getMessagesWithFriend(each.message->target);
        const bool isShown = std::ranges::any_of(shown, [&](const UserMessagePtr& message) {
            return message->guid == each.message->guid;
        });
        if (!isShown) chats_->addPendingSendMessage(each.message);
    }
    process();
}

void SendChatMessage::changeAccount() {
    if (owner_ == user_->userId()) return;
    owner_ = user_->userId();
    queue_.clear();
    if (owner_.empty()) return;
    for (const auto& message : readRecords<UserMessage>(storage_->getData(REPO, owner_))) {
        queue_.push_back({message});
    }
}

void SendChatMessage::keep() {
    if (queue_.empty()) return storage_->remove(REPO, owner_);
    json::array messages;
    for (const Waiting& each : queue_) messages.push_back(each.message->save());
    storage_->setData(REPO, owner_, std::move(messages));
}

}  // namespace quill
