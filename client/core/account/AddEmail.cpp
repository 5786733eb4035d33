#include "client/core/account/AddEmail.h"

#include "base/ServerLoaded.h"
#include "client/framework/identity/Auth.h"
#include "wire/messages/Api.h"

namespace quill {

INJECTABLE(AddEmail)

void AddEmail::execute(const std::string& email, Callback callback) {
    const json::object vars = {{"email", email},
                               {"userId", auth_->getId()},
                               {"password", textOrNull(auth_->getPassword())},
                               {"devicePassword", auth_->getDevicePassword()}};
    ask(wire::Api::ADD_EMAIL, vars, std::move(callback), [this](const wire::AccountReply& reply) {
        if (reply.result == "success") {
            auth_->saveEmail(reply.email);
            return true;
        }
        alert(reply.result == "inUse"          ? "dialog.account.emailTaken"
              : reply.result == "invalidEmail" ? "dialog.account.emailInvalid"
                                               : "dialog.account.emailError");
        return false;
    });
}

}  // namespace quill
