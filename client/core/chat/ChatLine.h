#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/BusListener.h"
#include "base/Inject.h"
#include "client/core/servers/Outbox.h"
#include "platform/data/JsonFwd.h"
#include "wire/messages/Friends.h"

namespace platform {
class Clock;
}

namespace quill {

class SocketService;
class SoundSystem;
class User;
class UserChatModel;

/// Sends what the player writes, one message after the other, each until the server has confirmed
/// it.
class SendChatMessage : public BusListener {
public:
    void postConstruct();
    void execute(const std::string& text, const std::string& target);
    /// The chats were loaded anew: what still waits belongs to them.
    void showWaiting();

private:
    void process();
    void sendFirst();
    void onConfirmed(const wire::ChatMessageSent& sent);
    void changeAccount();

    Inject<SocketService> socket_;
    Inject<SoundSystem> sound_;
    Inject<User> user_;
    Inject<UserChatModel> chats_;
    Inject<platform::Clock> clock_;
    Outbox outbox_{"unsentChat"};
    std::optional<double> sentAt_;  // the oldest one, in seconds since the start
};

/// Takes what others write, and confirms it to the server.
class UserChatReceiver : public BusListener {
public:
    void postConstruct();

private:
    void onAll(const wire::AllChats& all);
    void onNew(const wire::NewChatMessage& news);

    Inject<SendChatMessage> sender_;
    Inject<SocketService> socket_;
    Inject<SoundSystem> sound_;
    Inject<User> user_;
    Inject<UserChatModel> chats_;
};

/// The player has seen these messages.
class MarkChatAsRead {
public:
    void execute(const std::vector<std::string>& guids);

private:
    Inject<SocketService> socket_;
    Inject<UserChatModel> chats_;
};

/// Asks for all chats of the account, once, and again until they come.
class UserChatSync : public BusListener {
public:
    void postConstruct();
    bool isLoaded() const;
    void execute();

private:
    void onChats(const wire::AllChats& all);
    void forget() { loadedFor_.clear(); }

    Inject<SocketService> socket_;
    Inject<User> user_;
    std::string loadedFor_;  // an account's id
};

}  // namespace quill
