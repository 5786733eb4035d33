#include "client/core/account/AddEmail.h"

#include "base/ServerLoaded.h"
#include "client/framework/identity/Auth.h"
#include "platform/data/Json.h"
#include "wire/messages/Api.h"

namespace quill {

INJECTABLE(AddEmail)

void AddEmail::execute(const std::string& email, Callback callback) {
    const json::object vars = {{"email", email},
                               {"userId", auth_->getId()},
                               {"password", textOrNull(auth_->getPassword())},
                               {"devicePassword", auth_->getDevicePassword()}};
    ask(wire::Api::ADD_EMAIL, vars, std::move(callback),
        [this](std::string_view result, const json::object& reply) {
            if (result == "success") {
                auth_->saveEmail(toPlainText(platform::member(reply, "email")));
                return true;
            }
            alert(result == "inUse"          ? "dialog.account.emailTaken"
                  : result == "invalidEmail" ? "dialog.account.emailInvalid"
                                             : "dialog.account.emailError");
            return false;
        });
}

}  // namespace quill
