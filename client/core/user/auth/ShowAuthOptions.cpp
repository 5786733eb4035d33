#include "core/user/auth/ShowAuthOptions.h"

#include "controller/bus/StateEvent.h"
#include "controller/bus/States.h"
#include "controller/window/WindowController.h"
#include "core/user/User.h"
#include "core/user/auth/AuthenticationTypeModel.h"
#include "framework/app/identity/Auth.h"
#include "framework/app/localConfig/Config.h"
#include "framework/session/SessionEvent.h"

namespace client {

INJECTABLE(ShowAuthOptions)

void ShowAuthOptions::postConstruct() {
    listen(SessionEvent::NEW_SESSION, &ShowAuthOptions::onNewSession);
}

void ShowAuthOptions::execute() {
    type_->type = AuthenticationTypeModel::MUST_ADD;
    if (config_->steam) {
        windows_->showWindow(Windows::AUTH_OPTIONS);
    } else {
        const bool hasEmail = !auth_->getEmail().empty();
        send(StateEvent::SWITCH_STATE,
             {hasEmail ? States::PASSWORD_SCREEN : States::ACCOUNT_EMAIL_SCREEN});
    }
}

bool ShowAuthOptions::didPromptThisSession() { return prompted_.contains(user_->userId()); }

void ShowAuthOptions::setDidPromptThisSession(bool prompted) {
    if (prompted) {
        prompted_.insert(user_->userId());
    } else {
        prompted_.erase(user_->userId());
    }
}

}  // namespace client
