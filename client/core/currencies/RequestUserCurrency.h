#pragma once

#include "client/controller/BusDispatcher.h"

namespace quill {

class SocketMetaGameRequestManager;
class User;

/// Lets the server tell the player's balances again.
class RequestUserCurrency : public BusDispatcher {
public:
    void execute();

private:
    Chain<> ask();

    Inject<SocketMetaGameRequestManager> meta_;
    Inject<User> user_;
};

}  // namespace quill
