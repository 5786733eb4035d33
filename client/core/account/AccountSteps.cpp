#include "client/core/account/AccountSteps.h"

#include <utility>

#include "base/ServerLoaded.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/core/account/AuthenticationEvent.h"
#include "client/core/account/AuthenticationTypeModel.h"
#include "client/core/account/RequestLoginToken.h"
#include "client/core/account/ShowAuthOptions.h"
#include "client/core/account/User.h"
#include "client/core/account/UserLoginPendingState.h"
#include "client/core/loading/DLCManager.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/http/RemoteRequestService.h"
#include "client/framework/identity/Auth.h"
#include "rules/play/tutorial/NuxModel.h"
#include "wire/messages/Api.h"

namespace quill {

void AccountStep::ask(const char* request, const json::object& vars, Callback callback,
                      OnReply onReply) {
    const auto sent = std::make_shared<RemoteRequest>(request);
    sent->method = "POST";
    sent->vars = vars;
    if (callback) sent->onFail = [callback] { callback(false); };
    const auto receive = [callback, onReply](const json::value& data) {
        const json::object reply = data.is_object() ? data.get_object() : json::object();
        const bool accepted = onReply(wire::read<wire::AccountReply>(reply));
        if (callback) callback(accepted);
    };
    http_->get(sent, life_.guard(receive));
}

bool AccountStep::keepPassword(const std::string& password) {
    if (auth_->savePassword(password)) return true;
    alert("dialog.login.outOfMemory");
    return false;
}

void AccountStep::alert(std::string_view textKey) { dialogs_->basic(localeText(textKey)); }

void AccountStep::switchTo(const std::string& state) { send(StateEvent::SWITCH_STATE, {state}); }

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

INJECTABLE(AddEmail)

void AddEmail::execute(const std::string& email, Callback callback) {
    const json::object vars = {{"email", email},
                               {"userId", auth_->getId()},
                               {"password", textOrNull(auth_->getPassword())},
                               {"devicePassword", auth_->getDevicePassword()}};
    ask(wire::Api::ADD_EMAIL, vars, std::move(callback), [this](const wire::AccountReply& reply) {
        if (reply.result == "success") {
            auth_->saveEmail(reply.email);
            return true;
        }
        alert(reply.result == "inUse"          ? "dialog.account.emailTaken"
              : reply.result == "invalidEmail" ? "dialog.account.emailInvalid"
                                               : "dialog.account.emailError");
        return false;
    });
}

INJECTABLE(AddPassword)

void AddPassword::execute(const std::string& password, Callback callback) {
    const json::object vars = {{"method", Auth::UPDATE_PASSWORD},
                               {"userId", auth_->getId()},
                               {"devicePassword", auth_->getDevicePassword()},
                               {"pass", password}};
    ask(RemoteRequest::LOGIN, vars, std::move(callback),
        [this, password](const wire::AccountReply& reply) {
            const bool accepted = reply.result == "success";
            accepted ? onAccepted(password, reply) : onRefused(reply.result);
            return accepted;
        });
}

void AddPassword::onAccepted(const std::string& password, const wire::AccountReply& account) {
    // If it can't be kept, the device's own way into the account stays the one that works later.
    if (keepPassword(password)) {
        const bool ofDevice = auth_->getId() == auth_->getDeviceAccountId();
        auth_->saveId(auth_->getId());
        auth_->saveLoginMethod(Auth::PASSWORD);
        if (ofDevice && !user_->userName().empty()) user_->deleteDeviceAccount();
    }
    user_->setup(account);
}

void AddPassword::onRefused(std::string_view result) {
    if (result == "invalidUserData-alreadyHasPw") {
        auth_->saveHasAuthPw(true);
        switchTo(States::START_SCREEN);
    } else if (result == "invalidUserData-corrupt") {
        send(AuthenticationEvent::LOGOUT);
    } else {
        alert("dialog.addPass.error");
    }
}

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

INJECTABLE(AdminSpoofLogin)

void AdminSpoofLogin::execute(const std::string& name, Callback callback) {
    ask(wire::Api::SPOOF_LOGIN, {{"username", name}}, std::move(callback),
        [this](const wire::AccountReply& reply) {
            if (reply.result != "success") {
                dialogs_->basic("User not found");
                return false;
            }
            user_->setup(reply);
            switchTo(States::START_SCREEN);
            return true;
        });
}

}  // namespace quill
