#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "client/controller/BusDispatcher.h"
#include "platform/data/JsonFwd.h"
#include "wire/messages/Account.h"

namespace quill {

class Auth;
class DialogPopupController;
class RemoteRequestService;
class User;

/// The base of the steps by which an account comes to a name, an e-mail address and a password, or
/// the player to another account. Each asks the server once and tells the player why it was
/// refused.
class AccountStep : public BusDispatcher {
public:
    /// Hears once whether the server accepted the step.
    using Callback = std::function<void(bool accepted)>;

protected:
    /// Takes the reply, and says whether that accepts the step.
    using OnReply = std::function<bool(const wire::AccountReply& reply)>;
    void ask(const char* request, const json::object& vars, Callback callback, OnReply onReply);
    /// Tells the player when there is no room for it.
    bool keepPassword(const std::string& password);
    void alert(std::string_view textKey);
    void switchTo(const std::string& state);

    Inject<Auth> auth_;
    Inject<User> user_;
    Inject<DialogPopupController> dialogs_;

private:
    Inject<RemoteRequestService> http_;
};

}  // namespace quill
