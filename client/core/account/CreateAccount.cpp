#include "client/core/account/CreateAccount.h"

#include "client/controller/States.h"
#include "client/core/account/User.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/identity/Auth.h"
#include "wire/messages/Api.h"

namespace quill {

INJECTABLE(CreateAccount)

void CreateAccount::checkForNewUser(const std::string& name, Callback callback) {
    ask(wire::Api::CHECK_USERNAME, {{"username", name}}, std::move(callback),
        [this, name](const wire::AccountReply& reply) {
            if (reply.result == "available") {
                name_ = name;
                skipEmail();
                switchTo(States::ACCOUNT_EMAIL_SCREEN);
                return true;
            }
            alert(reply.result == "nameTaken" ? "dialog.account.nameTaken"
                                              : "dialog.account.nameError");
            return false;
        });
}

void CreateAccount::checkEmail(const std::string& email, Callback callback) {
    ask(wire::Api::CHECK_EMAIL, {{"email", email}}, std::move(callback),
        [this, email](const wire::AccountReply& reply) {
            if (reply.result == "available") {
                email_ = email;
                return true;
            }
            alert(reply.result == "taken" ? "dialog.account.emailTaken"
                                          : "dialog.account.emailError");
            return false;
        });
}

void CreateAccount::addPassword(const std::string& password, Callback callback) {
    const json::object vars = {
        {"username", name_}, {"email", email_}, {"pass", password}, {"method", "new"}};
    ask(RemoteRequest::LOGIN, vars, std::move(callback),
        [this, password](const wire::AccountReply& reply) {
            if (reply.result != "success") {
                alert("dialog.addPass.error");
                return false;
            }
            auth_->saveLoginMethod(Auth::PASSWORD);
            keepPassword(password);
            user_->setup(reply);
            switchTo(States::START_SCREEN);
            return true;
        });
}

}  // namespace quill
