#include "client/core/account/MaintainAuthentication.h"

#include <algorithm>

#include "client/controller/MenuEvent.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/core/account/AuthenticationEvent.h"
#include "client/core/account/DoLogin.h"
#include "client/core/account/NoAuthStates.h"
#include "client/core/account/RequestLoginToken.h"
#include "client/core/account/User.h"
#include "client/framework/http/AccessDeniedResendBacklog.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/sockets/SocketEvent.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/Json.h"
#include "wire/messages/Session.h"

namespace quill {

INJECTABLE(MaintainAuthentication)

void MaintainAuthentication::postConstruct() {
    listen(AuthenticationEvent::LOGOUT, &MaintainAuthentication::onLogout);
    listen(AuthenticationEvent::FORCE_LOGOUT, &MaintainAuthentication::onForceLogout);
    listen(HttpEvent::ACCESS_DENIED, &MaintainAuthentication::onAccessDenied);
    listen(SocketEvent::NEED_AUTH, &MaintainAuthentication::onNeedAuth);
    listen(UserEvent::READY, &MaintainAuthentication::onReady);
    // What another account asked for isn't sent again.
    listen(UserEvent::RESET_BACKLOG, &MaintainAuthentication::failRefusedRequests);
    sockets_->setUserLoaded(
        life_.guard([this](const platform::Message& message) { onAuthenticated(*message); }));
}

void MaintainAuthentication::onAccessDenied(const RequestFailure& failure) {
    const auto request = failure.request;
    if (request && request->url == RemoteRequest::LOGIN) {
        // Sent again after a login it would undo that login.
        backlog_->purge(RemoteRequest::LOGIN);
        if (requestLogin_->refuse(request)) return;
        if (request->onFail) request->onFail();
    } else if (request) {
        refused_.push_back(request);
        // A login doesn't help who was refused in spite of one.
        if (const int denials = request->denials++) {
            return after(std::min(1 << denials, LONGEST_PAUSE), &MaintainAuthentication::login);
        }
    }
    login();
}

void MaintainAuthentication::onNeedAuth() {
    const std::string& state = states_->state();
    if (state == States::LOGIN_SCREEN || state == States::ACCOUNT_EMAIL_SCREEN ||
        state == States::PASSWORD_SCREEN) {
        return;
    }
    login();
}

void MaintainAuthentication::login() {
    requestLogin_->execute(life_.guard([this](LoginResult result) { onResult(result); }));
}

void MaintainAuthentication::onResult(LoginResult result) {
    if (result == LoginResult::DISCONNECT) {
        after(pause_.next(), &MaintainAuthentication::login);
    } else if (result != LoginResult::SUCCESS) {
        stopTrying();
        onRefused(result);
    }
}

void MaintainAuthentication::stopTrying() {
    cancel(&MaintainAuthentication::login);
    pause_.reset();
}

// Whichever way the player has logged in, what was refused is being sent again.
void MaintainAuthentication::onReady() {
    stopTrying();
    refused_.clear();
}

void MaintainAuthentication::onRefused(LoginResult result) {
    failRefusedRequests();
    if (result == LoginResult::INVALID) send(UserEvent::CLEAR);
    backlog_->clear();
    // To whoever is banned, needs a new build or has logged out, a login is of no use.
    const bool isRefused = result == LoginResult::INVALID || result == LoginResult::SAVE_ERROR;
    if (!isRefused) return send(SocketEvent::GIVE_UP);
    if (!states_->firstStateLoaded()) return;
    send(SocketEvent::AUTH_FAIL);
    leaveScreensOfTheAccount();
}

void MaintainAuthentication::failRefusedRequests() {
    for (const auto& request : std::exchange(refused_, {})) {
        if (request->onFail) request->onFail();
    }
}

void MaintainAuthentication::leaveScreensOfTheAccount() {
    if (!noAuthStates_->mustHaveUserId(states_->state())) return;
    if (states_->loading() && noAuthStates_->mustHaveUserId(states_->pendingState())) {
        states_->cancel();
    }
    send(MenuEvent::CRITICAL_FAILURE_REBOOT);
    doLogin_->promptToLogin();
}

void MaintainAuthentication::onAuthenticated(const json::object& message) {
    if (platform::member(message, "serverName") != ServerName::META_GAME_SERVER) return;
    const auto account = wire::read<wire::Authenticated>(message);
    user_->setName(account.username);
    auth_->saveEmail(account.email);
    auth_->saveHasAuthPw(account.hasPw);
    if (!account.hasPw) auth_->savePassword({});
}

void MaintainAuthentication::onLogout() {
    if (auth_->getId() == auth_->getDeviceAccountId() && auth_->getHasAuthPw()) {
        auth_->deleteDeviceAccount();
    }
    logout();
}

void MaintainAuthentication::onForceLogout() {
    auth_->deleteDeviceAccount();
    logout();
}

void MaintainAuthentication::logout() {
    stopTrying();
    requestLogin_->cancel();
    failRefusedRequests();
    send(SocketEvent::GIVE_UP);
    sockets_->logoutAll();
    send(StateEvent::SWITCH_STATE, {States::SPLASH_SCREEN});
    send(UserEvent::CLEAR);
}

}  // namespace quill
