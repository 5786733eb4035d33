#include "client/core/account/ManageAccount.h"

#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/core/account/AuthenticationTypeModel.h"
#include "client/core/account/DoLogin.h"
#include "client/core/account/User.h"
#include "client/core/account/UserLoginPendingState.h"
#include "client/framework/identity/Auth.h"

namespace quill {

INJECTABLE(ManageAccount)

bool ManageAccount::willDisplay() const { return !user_->userName().empty(); }

void ManageAccount::execute() {
    if (willDisplay()) return send(StateEvent::SWITCH_STATE, {States::ACCOUNT_MANAGEMENT});
    pending_->pendingState = States::ACCOUNT_MANAGEMENT;
    type_->type = AuthenticationTypeModel::MUST_ADD;
    windows_->showWindow(Windows::ENTER_USER_NAME);
}

void ManageAccount::askForName(std::function<void()> wish, const std::string& screen) {
    pending_->pendingState = screen;
    type_->type = AuthenticationTypeModel::NONE;
    pending_->wish = std::move(wish);
    const auto question = windows_->showWindow(Windows::ENTER_USER_NAME);
    question->events().listen(WindowResult::CLOSED, life_, [this] { pending_->wish = nullptr; });
}

void ManageAccount::logIn(const std::string& from) {
    pending_->pendingState = from;
    login_->execute();
}

void ManageAccount::create(const std::string& from) {
    pending_->pendingState = from;
    type_->type = AuthenticationTypeModel::NEW_USER;
    send(StateEvent::SWITCH_STATE, {States::LOGIN_SCREEN});
}

bool ManageAccount::mayLogOut(bool hasPlayed) const {
    const bool hasNoKey =
        auth_->getPassword().empty() && !auth_->getHasAuthPw() && auth_->getToken().empty();
    if (user_->isDeviceAccount() && hasNoKey) return false;
    return user_->isSecure() || !hasPlayed;
}

}  // namespace quill
