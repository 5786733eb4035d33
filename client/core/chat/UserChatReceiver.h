#pragma once

#include "base/BusListener.h"
#include "platform/data/JsonFwd.h"

namespace quill {

class SendChatMessage;
class SocketService;
class SoundSystem;
class User;
class UserChatModel;

/// Takes what others write, and confirms it to the server.
class UserChatReceiver : public BusListener {
public:
    void postConstruct();

private:
    void onAll(const platform::Message& message);
    void onNew(const platform::Message& message);

    Inject<SendChatMessage> sender_;
    Inject<SocketService> socket_;
    Inject<SoundSystem> sound_;
    Inject<User> user_;
    Inject<UserChatModel> chats_;
};

}  // namespace quill
