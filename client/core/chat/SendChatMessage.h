#pragma once

#include <optional>
#include <string>

#include "base/BusListener.h"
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

}  // namespace quill
