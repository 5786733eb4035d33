#include "client/core/account/DoLogin.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/core/account/AuthenticationTypeModel.h"
#include "client/framework/config/Config.h"

namespace quill {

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

}  // namespace quill
