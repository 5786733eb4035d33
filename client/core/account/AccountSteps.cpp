#include "client/core/account/AccountSteps.h"

#include <utility>

#include "base/ServerLoaded.h"
#include "client/controller/AnswerWait.h"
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
#include "client/framework/assets/AssetQueue.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/http/RemoteRequestService.h"
#include "client/framework/identity/Auth.h"
#include "rules/play/tutorial/NuxModel.h"
#include "wire/messages/Api.h"

namespace quill {

void AccountStep::postConstruct() { listen(AnswerWait::LEFT, &AccountStep::onLeft); }

void AccountStep::ask(const char* request, const json::object& vars, Callback callback,
                      OnReply onReply) {
    const auto sent = std::make_shared<RemoteRequest>(request);
    sent->method = "POST";
    sent->vars = vars;
    sent->onFail = life_.guard([this] { answer(false); });
    awaited_ = sent;
    callback_ = std::move(callback);
    const auto receive = [this, request = sent.get(), onReply,
                          asker = auth_->getId()](const json::value& data) {
        const bool isAwaited = request == awaited_.get();
        // Whoever went on may have come to another account.
        if (!isAwaited && auth_->getId() != asker) return;
        const json::object reply = data.is_object() ? data.get_object() : json::object();
        const Outcome outcome = onReply(wire::read<wire::AccountReply>(reply));
        if (!isAwaited) return;
        if (outcome.next) outcome.next();
        answer(outcome.isAccepted);
    };
    http_->get(sent, life_.guard(receive));
}

void AccountStep::answer(bool isAccepted) {
    awaited_.reset();
    if (const auto callback = std::exchange(callback_, nullptr)) callback(isAccepted);
}

void AccountStep::onLeft() {
    if (!awaited_) return;
    http_->giveUp(*awaited_);
    answer(false);
}

AccountStep::Outcome AccountStep::refusal(const char* textKey) {
    return {false, [this, textKey] { alert(textKey); }};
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
                return refusal(reply.result == "nameTaken" ? "dialog.account.nameTaken"
                                                           : "dialog.account.nameError");
            }
            user_->setName(reply.name);
            return Outcome{true, [this] { goOn(); }};
        });
}

/// Whoever wanted something else gets it. Address and password are for those who have time.
void AddUsername::goOn() {
    windows_->hideWindow(Windows::ENTER_USER_NAME);
    windows_->hideWindow(Windows::OPTIONS);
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
            return Outcome{true};
        }
        return refusal(reply.result == "inUse"          ? "dialog.account.emailTaken"
                       : reply.result == "invalidEmail" ? "dialog.account.emailInvalid"
                                                        : "dialog.account.emailError");
    });
}

INJECTABLE(AddPassword)

void AddPassword::execute(const std::string& password, Callback callback) {
    const wire::NewPassword wish{Auth::UPDATE_PASSWORD, auth_->getId(), auth_->getDevicePassword(),
                                 password};
    ask(RemoteRequest::LOGIN, wire::write(wish), std::move(callback),
        [this, password](const wire::AccountReply& reply) {
            if (reply.result != "success") return onRefused(reply.result);
            onAccepted(password, reply);
            return Outcome{true};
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

AccountStep::Outcome AddPassword::onRefused(std::string_view result) {
    if (result == "invalidUserData-alreadyHasPw") {
        auth_->saveHasAuthPw(true);
        return {false, [this] {
                    switchTo(States::START_SCREEN);
                    alert("dialog.addPass.already");
                }};
    }
    if (result == "invalidUserData-corrupt") {
        return {false, [this] { send(AuthenticationEvent::LOGOUT); }};
    }
    return refusal("dialog.addPass.error");
}

INJECTABLE(CreateAccount)

void CreateAccount::checkForNewUser(const std::string& name, Callback callback) {
    ask(wire::Api::CHECK_USERNAME, {{"username", name}}, std::move(callback),
        [this, name](const wire::AccountReply& reply) {
            if (reply.result != "available") {
                return refusal(reply.result == "nameTaken" ? "dialog.account.nameTaken"
                                                           : "dialog.account.nameError");
            }
            return Outcome{true, [this, name] {
                               name_ = name;
                               skipEmail();
                               switchTo(States::ACCOUNT_EMAIL_SCREEN);
                           }};
        });
}

void CreateAccount::checkEmail(const std::string& email, Callback callback) {
    ask(wire::Api::CHECK_EMAIL, {{"email", email}}, std::move(callback),
        [this, email](const wire::AccountReply& reply) {
            if (reply.result != "available") {
                return refusal(reply.result == "taken" ? "dialog.account.emailTaken"
                                                       : "dialog.account.emailError");
            }
            return Outcome{true, [this, email] { email_ = email; }};
        });
}

void CreateAccount::addPassword(const std::string& password, Callback callback) {
    const wire::NewAccount wish{name_, email_, password, "new"};
    ask(RemoteRequest::LOGIN, wire::write(wish), std::move(callback),
        [this, password](const wire::AccountReply& reply) {
            if (reply.result != "success") return refusal("dialog.addPass.error");
            auth_->saveLoginMethod(Auth::PASSWORD);
            keepPassword(password);
            user_->setup(reply);
            return Outcome{true, [this] { switchTo(States::START_SCREEN); }};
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
    switchTo(downloads_->isComplete() ? States::START_SCREEN : States::SPLASH_SCREEN);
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
                return Outcome{false, [this] { dialogs_->basic("User not found"); }};
            }
            return Outcome{true, [this, reply] {
                               user_->setup(reply);
                               switchTo(States::START_SCREEN);
                           }};
        });
}

}  // namespace quill
