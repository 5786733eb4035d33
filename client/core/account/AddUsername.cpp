#include "client/core/account/AddUsername.h"

#include <utility>

#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/core/account/AuthenticationTypeModel.h"
#include "client/core/account/ShowAuthOptions.h"
#include "client/core/account/User.h"
#include "client/core/account/UserLoginPendingState.h"
#include "client/framework/identity/Auth.h"
#include "wire/messages/Api.h"

namespace quill {

INJECTABLE(AddUsername)

void AddUsername::execute(const std::string& name, Callback callback) {
    const json::object vars = {{"username", name},
                               {"userId", auth_->getId()},
                               {"devicePassword", auth_->getDevicePassword()}};
    ask(wire::Api::ADD_USERNAME, vars, std::move(callback),
        [this](const wire::AccountReply& reply) {
            if (reply.result != "success") {
                alert(reply.result == "nameTaken" ? "dialog.account.nameTaken"
                                                  : "dialog.account.nameError");
                return false;
            }
            user_->setName(reply.name);
            windows_->hideWindow(Windows::ENTER_USER_NAME);
            windows_->hideWindow(Windows::OPTIONS);
            goOn();
            return true;
        });
}

/// Whoever wanted something else gets it. Address and password are for those who have time.
void AddUsername::goOn() {
    if (const auto wish = std::exchange(pending_->wish, nullptr)) {
        wish();
    } else if (auth_->getEmail().empty()) {
        type_->type = AuthenticationTypeModel::NONE;
        switchTo(States::ACCOUNT_EMAIL_SCREEN);
    } else if (!pending_->pendingState.empty()) {
        switchTo(pending_->pendingState);
    } else {
        authOptions_->execute();
    }
}

}  // namespace quill
