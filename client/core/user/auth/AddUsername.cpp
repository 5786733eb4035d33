#include "core/user/auth/AddUsername.h"

#include "controller/bus/States.h"
#include "controller/window/WindowController.h"
#include "core/user/User.h"
#include "core/user/auth/AuthenticationTypeModel.h"
#include "core/user/auth/ShowAuthOptions.h"
#include "core/user/auth/UserLoginPendingState.h"
#include "framework/app/identity/Auth.h"
#include "framework/util/ServerLoaded.h"
#include "platform/data/Json.h"

namespace client {

INJECTABLE(AddUsername)

void AddUsername::execute(const std::string& name, Callback callback) {
    const json::object vars = {{"username", name},
                               {"userId", auth_->getId()},
                               {"devicePassword", auth_->getDevicePassword()}};
    ask("addUsername", vars, std::move(callback),
        [this](std::string_view result, const json::object& reply) {
            if (result != "success") {
                alert(result == "nameTaken" ? "dialog.account.nameTaken"
                                            : "dialog.account.nameError");
                return false;
            }
            user_->setName(toPlainText(platform::member(reply, "name")));
            windows_->hideWindow(Windows::ENTER_USER_NAME);
            windows_->hideWindow(Windows::OPTIONS);
            goOn();
            return true;
        });
}

void AddUsername::goOn() {
    if (auth_->getEmail().empty()) {
        type_->type = AuthenticationTypeModel::NONE;
        switchTo(States::ACCOUNT_EMAIL_SCREEN);
    } else if (!pending_->pendingState.empty()) {
        switchTo(pending_->pendingState);
    } else {
        authOptions_->execute();
    }
}

}  // namespace client
