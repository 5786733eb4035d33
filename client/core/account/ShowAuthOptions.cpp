/*
 * Sends the player to a window with options when Steam is configured, else to the password screen
 * if an email is stored and to the email screen if not. It also remembers, by user id, who was
 * prompted.
 */
#include "client/core/account/ShowAuthOptions.h"

#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/core/account/AuthenticationTypeModel.h"
#include "client/core/account/User.h"
#include "client/framework/app/SessionEvent.h"
#include "client/framework/config/Config.h"
#include "client/framework/identity/Auth.h"

namespace quill {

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

// The mark belongs to the id, so another account starts without one. A new session erases the mark
// of just the current user.
bool ShowAuthOptions::didPromptThisSession() { return prompted_.contains(user_->userId()); }

void ShowAuthOptions::setDidPromptThisSession(bool prompted) {
    if (prompted) {
        prompted_.insert(user_->userId());
    } else {
        prompted_.erase(user_->userId());
    }
}

}  // namespace quill
