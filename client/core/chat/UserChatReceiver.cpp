/*
 * Feeds the chat server's messages into UserChatModel. A full list replaces the model's chats,
 * after which SendChatMessage adds what is still unconfirmed. A single message is added if it is
 * new, and is confirmed in either case.
 */
#include "client/core/chat/UserChatReceiver.h"

#include "base/Received.h"
#include "client/core/account/User.h"
#include "client/core/chat/SendChatMessage.h"
#include "client/core/chat/UserChatModel.h"
#include "client/framework/sockets/SocketService.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "platform/data/Json.h"
#include "wire/messages/Friends.h"

namespace quill {

INJECTABLE(UserChatReceiver)

void UserChatReceiver::postConstruct() {
    socket_->addListener(wire::AllChats::ROUTE, life_, this, &UserChatReceiver::onAll);
    socket_->addListener(wire::NewChatMessage::ROUTE, life_, this, &UserChatReceiver::onNew);
}

void UserChatReceiver::onAll(const platform::Message& message) {
    const Received all(message);
    // A list for another account, such as one asked for before the account changed, must not
    // replace the chats of this one.
    if (all.text("userId") != user_->userId()) return;
    chats_->loadAll(all.record("chats"));
    // Only after loadAll(), which would otherwise clear the waiting messages again.
    sender_->showWaiting();
}

void UserChatReceiver::onNew(const platform::Message& message) {
    const Received news = Received(message).record("theMessage");
    if (chats_->loadNew(news)) sound_->playSound(SoundKey::CHAT_RECEIVE);
    // Also for what is known: the server repeats it until it hears this.
    socket_->send(ServerName::CHAT_SERVER, wire::ChatMessageReceived{news.text("guid")});
}

}  // namespace quill
