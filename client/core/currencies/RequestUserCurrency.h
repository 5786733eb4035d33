#pragma once

#include <functional>

#include "client/controller/BusDispatcher.h"

namespace quill {

class SocketMetaGameRequestManager;
class User;

/// Lets the server tell the player's balances again.
class RequestUserCurrency : public BusDispatcher {
public:
    void execute(std::function<void(bool success)> callback = {});

private:
    Chain<> ask(std::function<void(bool)> callback);

    Inject<SocketMetaGameRequestManager> meta_;
    Inject<User> user_;
};

}  // namespace quill
