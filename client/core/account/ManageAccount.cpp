#include "client/core/account/ManageAccount.h"

#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/core/account/AuthenticationTypeModel.h"
#include "client/core/account/User.h"
#include "client/core/account/UserLoginPendingState.h"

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

}  // namespace quill
