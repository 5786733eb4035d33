#include "client/core/chat/ChatLine.h"

#include <algorithm>

#include "base/Received.h"
#include "client/core/account/User.h"
#include "client/core/chat/UserChatModel.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/sockets/SocketService.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "platform/data/Json.h"
#include "platform/data/Random.h"
#include "platform/tween/Clock.h"

namespace quill {

INJECTABLE(SendChatMessage)
INJECTABLE(UserChatReceiver)
INJECTABLE(MarkChatAsRead)
INJECTABLE(UserChatSync)

namespace {

constexpr double PATIENCE = 10;   // seconds before a message is sent again
constexpr double NEXT_LOOK = 12;  // the line may break before an answer

std::string guidOf(const json::object& message) {
    return toPlainText(platform::member(message, "guid"));
}

}  // namespace

void SendChatMessage::postConstruct() {
    socket_->addListener(life_, this, &SendChatMessage::onConfirmed);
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
    outbox_.add(wire::write<wire::ChatMessage>(*message));
    process();
}

void SendChatMessage::process() {
    if (outbox_.messages.empty()) return;
    if (!sentAt_ || clock_->seconds() - *sentAt_ > PATIENCE) sendFirst();
    restart(NEXT_LOOK, &SendChatMessage::process);
}

void SendChatMessage::sendFirst() {
    const auto message = wire::read<wire::ChatMessage>(outbox_.messages.front());
    sentAt_ = clock_->seconds();
    // While the line is down, the last attempt still waits there.
    socket_->removeBacklog(ServerName::CHAT_SERVER, wire::SendChatMessage::ROUTE);
    socket_->send(ServerName::CHAT_SERVER,
                  wire::SendChatMessage{message.target, message.guid, message.message});
}

void SendChatMessage::onConfirmed(const wire::ChatMessageSent& sent) {
    chats_->releasePendingMessage(sent.guid, sent.targetUser);
    auto& waiting = outbox_.messages;
    const auto found = std::ranges::find(waiting, sent.guid, guidOf);
    if (found == waiting.begin()) sentAt_.reset();
    if (found != waiting.end()) {
        waiting.erase(found);
        outbox_.keep();
    }
    process();
}

void SendChatMessage::showWaiting() {
    changeAccount();
    for (const json::object& waiting : outbox_.messages) {
        const auto message =
            std::make_shared<UserMessage>(UserMessage{wire::read<wire::ChatMessage>(waiting)});
        const auto& shown = chats_->getMessagesWithFriend(message->target);
        const bool isShown = std::ranges::any_of(
            shown, [&](const UserMessagePtr& each) { return each->guid == message->guid; });
        if (!isShown) chats_->addPendingSendMessage(message);
    }
    process();
}

void SendChatMessage::changeAccount() {
    if (outbox_.changeAccount()) sentAt_.reset();
}

void UserChatReceiver::postConstruct() {
    socket_->addListener(life_, this, &UserChatReceiver::onAll);
    socket_->addListener(life_, this, &UserChatReceiver::onNew);
}

void UserChatReceiver::onAll(const wire::AllChats& all) {
    if (all.userId != user_->userId()) return;
    chats_->loadAll(all);
    sender_->showWaiting();
}

void UserChatReceiver::onNew(const wire::NewChatMessage& news) {
    if (chats_->loadNew(news.theMessage)) sound_->playSound(SoundKey::CHAT_RECEIVE);
    // Also for what is known: the server repeats it until it hears this.
    socket_->send(ServerName::CHAT_SERVER, wire::ChatMessageReceived{news.theMessage.guid});
}

void MarkChatAsRead::execute(const std::vector<std::string>& guids) {
    if (guids.empty()) return;
    socket_->send(ServerName::CHAT_SERVER, wire::MarkChatsRead{guids});
    chats_->markAsRead(guids);
}

void UserChatSync::postConstruct() {
    socket_->addListener(life_, this, &UserChatSync::onChats);
    listen(UserEvent::CHANGED, &UserChatSync::forget);
}

bool UserChatSync::isLoaded() const { return user_->hasId() && loadedFor_ == user_->userId(); }

void UserChatSync::execute() {
    if (isLoaded() || !user_->hasId()) return;
    socket_->removeBacklog(ServerName::CHAT_SERVER, wire::RequestAllChats::ROUTE);
    socket_->send(ServerName::CHAT_SERVER, wire::RequestAllChats());
    restart(NEXT_LOOK, &UserChatSync::execute);
}

void UserChatSync::onChats(const wire::AllChats& all) { loadedFor_ = all.userId; }

}  // namespace quill
