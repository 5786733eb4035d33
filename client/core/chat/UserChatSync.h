#pragma once

#include <string>

#include "base/BusListener.h"
#include "platform/data/JsonFwd.h"
#include "wire/messages/Friends.h"

namespace quill {

class SocketService;
class User;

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
