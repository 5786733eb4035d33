/*
 * Keeps the player's own messages in an outbox and brings them to the chat server strictly one at
 * a time, the oldest first. A new message is shown as pending at once, stored, and handed to
 * process(), which sends the front of the outbox and looks again later. The confirmation takes the
 * message out and lets the next one go. sentAt_ belongs to the front message alone, so it is reset
 * whenever the front or the account changes.
 */
#include "client/core/chat/SendChatMessage.h"

#include <algorithm>

#include "base/Received.h"
#include "client/core/account/User.h"
#include "client/core/chat/UserChatModel.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/sockets/SocketService.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "platform/data/Random.h"
#include "platform/tween/Clock.h"

namespace quill {

INJECTABLE(SendChatMessage)

namespace {

constexpr double PATIENCE = 10;  // seconds before a message is sent again
// Longer than PATIENCE, so that the next look finds the wait over: a message sent at second 100 is
// looked at again at 112, and 12 > 10 sends it once more.
constexpr double NEXT_LOOK = 12;

std::string guidOf(const json::object& message) {
    return toPlainText(platform::member(message, "guid"));
}

}  // namespace

void SendChatMessage::postConstruct() {
    socket_->addListener(life_, this, &SendChatMessage::onConfirmed);
    listen(UserEvent::CHANGED, &SendChatMessage::changeAccount);
}

// The guid made here stays with the message through every repeat, so a confirmation of any attempt
// finds it in the outbox and in the chat.
void SendChatMessage::execute(const std::string& text, const std::string& target) {
    // Comes first so that the outbox is that of the current account before the message is added.
    changeAccount();
    const auto message = std::make_shared<UserMessage>();
    message->sender = user_->userId();
    message->guid = platform::secretText(16);
    message->target = target;
    message->message = text;
    // The cast comes before the division and keeps the fraction: 1500 becomes 1.5, not 1.
    message->timestamp = double(clock_->wallTime()) / 1000;
    chats_->addPendingSendMessage(message);
    sound_->playSound(SoundKey::CHAT_SEND);
    outbox_.add(message->save());
    process();
}

void SendChatMessage::process() {
    if (outbox_.messages.empty()) return;
    if (!sentAt_ || clock_->seconds() - *sentAt_ > PATIENCE) sendFirst();
    restart(NEXT_LOOK, &SendChatMessage::process);
}

// Needs an outbox that isn't empty, which process() has checked. The message stays in the outbox
// until onConfirmed() removes it.
void SendChatMessage::sendFirst() {
    const Received message(outbox_.messages.front());
    sentAt_ = clock_->seconds();
    // While the line is down, the last attempt still waits there.
    socket_->removeBacklog(ServerName::CHAT_SERVER, wire::SendChatMessage::ROUTE);
    socket_->send(ServerName::CHAT_SERVER,
                  wire::SendChatMessage{message.text("target"), message.text("guid"),
                                        message.text("message")});
}

void SendChatMessage::onConfirmed(const wire::ChatMessageSent& sent) {
    chats_->releasePendingMessage(sent.guid, sent.targetUser);
    auto& waiting = outbox_.messages;
    const auto found = std::ranges::find(waiting, sent.guid, guidOf);
    // Has to be compared before the erase, which makes the iterators invalid. When a later message
    // is confirmed, the front keeps its time and isn't repeated too early.
    if (found == waiting.begin()) sentAt_.reset();
    if (found != waiting.end()) {
        waiting.erase(found);
        outbox_.keep();
    }
    process();
}

void SendChatMessage::showWaiting() {
    changeAccount();
    // Messages the server already listed are only kept from being shown twice; they stay in the
    // outbox and are sent until confirmed.
    for (const json::object& waiting : outbox_.messages) {
        const auto message = std::make_shared<UserMessage>();
        message->load(waiting);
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

}  // namespace quill
