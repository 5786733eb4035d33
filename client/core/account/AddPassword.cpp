#include "client/core/account/AddPassword.h"

#include "client/controller/States.h"
#include "client/core/account/AuthenticationEvent.h"
#include "client/core/account/User.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/identity/Auth.h"

namespace quill {

INJECTABLE(AddPassword)

void AddPassword::execute(const std::string& password, Callback callback) {
    const json::object vars = {{"method", Auth::UPDATE_PASSWORD},
                               {"userId", auth_->getId()},
                               {"devicePassword", auth_->getDevicePassword()},
                               {"pass", password}};
    ask(RemoteRequest::LOGIN, vars, std::move(callback),
        [this, password](const wire::AccountReply& reply) {
            const bool accepted = reply.result == "success";
            accepted ? onAccepted(password, reply) : onRefused(reply.result);
            return accepted;
        });
}

void AddPassword::onAccepted(const std::string& password, const wire::AccountReply& account) {
    // If it can't be kept, the device's own way into the account stays the one that works later.
    if (keepPassword(password)) {
        const bool ofDevice = auth_->getId() == auth_->getDeviceAccountId();
        auth_->saveId(auth_->getId());
        auth_->saveLoginMethod(Auth::PASSWORD);
        if (ofDevice && !user_->userName().empty()) user_->deleteDeviceAccount();
    }
    user_->setup(account);
}

void AddPassword::onRefused(std::string_view result) {
    if (result == "invalidUserData-alreadyHasPw") {
        auth_->saveHasAuthPw(true);
        switchTo(States::START_SCREEN);
    } else if (result == "invalidUserData-corrupt") {
        send(AuthenticationEvent::LOGOUT);
    } else {
        alert("dialog.addPass.error");
    }
}

}  // namespace quill
