#include "core/user/auth/DoLogin.h"

#include "controller/bus/StateEvent.h"
#include "controller/bus/States.h"
#include "controller/window/DialogPopupController.h"
#include "controller/window/WindowController.h"
#include "core/user/auth/AuthenticationTypeModel.h"
#include "framework/app/localConfig/Config.h"

namespace client {

INJECTABLE(DoLogin)

void DoLogin::promptToLogin() {
    const auto dialog = dialogs_->confirmWithKeys(
        "dialog.loggedOut.pass", "dialog.loggedOut.cancel", "dialog.loggedOut.confirm");
    dialog->events().listen(WindowResult::CONFIRMED, life_, this, &DoLogin::execute);
}

void DoLogin::execute() {
    type_->type = AuthenticationTypeModel::LOGIN_EXISTING;
    if (config_->steam) {
        windows_->showWindow(Windows::LOGIN_OPTIONS);
    } else {
        send(StateEvent::SWITCH_STATE, {States::LOGIN_SCREEN});
    }
}

void DoLogin::fromLoggedOut() { windows_->showWindow(Windows::ACCOUNT_REQUIRED); }

}  // namespace client
