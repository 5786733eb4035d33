#include "client/core/account/PasswordAuthModel.h"

#include "client/controller/StateController.h"
#include "client/controller/States.h"
#include "client/core/account/RequestLoginToken.h"
#include "client/core/loading/DLCManager.h"
#include "rules/play/tutorial/NuxModel.h"

namespace quill {

INJECTABLE(PasswordAuthModel)

void PasswordAuthModel::submitAuthByPassword(const std::string& password, Callback callback) {
    requestLogin_->loginByPassword(
        username_, password,
        life_.guard([this, callback = std::move(callback)](LoginResult result) {
            const bool accepted = result == LoginResult::SUCCESS;
            accepted ? onLoggedIn() : onFailed(result);
            if (callback) callback(accepted);
        }));
}

void PasswordAuthModel::onLoggedIn() {
    nux_->complete("AccountLoginExisting");
    if (states_->loading() || states_->state() != States::PASSWORD_SCREEN) return;
    switchTo(dlcManager_->isComplete() ? States::START_SCREEN : States::SPLASH_SCREEN);
}

// Of everything else the player was told when the request failed.
void PasswordAuthModel::onFailed(LoginResult result) {
    if (result == LoginResult::INVALID || result == LoginResult::SAVE_ERROR) {
        alert("dialog.account.invalidPass");
    }
}

}  // namespace quill
