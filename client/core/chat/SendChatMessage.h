#pragma once

#include <deque>
#include <optional>
#include <string>

#include "base/BusListener.h"
#include "client/core/chat/UserMessage.h"
#include "platform/data/JsonFwd.h"

namespace platform {
class Clock;
}

namespace quill {

class ILocalStorage;
class SocketService;
class SoundSystem;
class User;
class UserChatModel;

/// Sends what the player writes, one message after the other, each until the server has confirmed
/// it. What waits is kept on the device with its account, so it also goes out after a restart.
class SendChatMessage : public BusListener {
public:
    void postConstruct();
    void execute(const std::string& text, const std::string& target);
    /// The chats were loaded anew: what still waits belongs to them.
    void showWaiting();

private:
    struct Waiting {
        UserMessagePtr message;
        std::optional<double> sentAt = {};  // seconds since the start
    };

    void process();
    void sendFirst();
    void onConfirmed(const platform::Message& message);
    void changeAccount();
    void keep();

    Inject<ILocalStorage> storage_;
    Inject<SocketService> socket_;
    Inject<SoundSystem> sound_;
    Inject<User> user_;
    Inject<UserChatModel> chats_;
    Inject<platform::Clock> clock_;
    std::deque<Waiting> queue_;
    std::string owner_;  // the account whose messages wait
};

}  // namespace quill
