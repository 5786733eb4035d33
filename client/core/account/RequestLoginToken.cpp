/*
 * Serves logins one after another from a queue of callers. add() queues a caller and start()
 * copies the front login into running_, then sends its request, after fetching a ticket when the
 * stored way is Steam. A reply, a failure, a refusal or the player's leaving ends in finish(),
 * which answers the callers it settles and starts the next login. running_ is set for the whole
 * login, request_ just from sending until the reply, and replies or failures that don't belong to
 * request_ are ignored. cancel() empties all of this without going through finish().
 */
#include "client/core/account/RequestLoginToken.h"

#include <algorithm>

#include "base/ServerLoaded.h"
#include "client/controller/AnswerWait.h"
#include "client/controller/DialogPopupController.h"
#include "client/core/account/DesktopStore.h"
#include "client/core/account/User.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/http/RemoteRequestService.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/identity/UserEvent.h"
#include "platform/data/Json.h"
#include "wire/messages/Account.h"

namespace quill {

INJECTABLE(RequestLoginToken)

void RequestLoginToken::postConstruct() {
    listen(HttpEvent::FAIL, &RequestLoginToken::onFail);
    listen(AnswerWait::LEFT, &RequestLoginToken::onLeft);
    listen(UserEvent::READY, &RequestLoginToken::onReady);
    listen(UserEvent::NOT_KEPT, &RequestLoginToken::onNotKept);
}

void RequestLoginToken::execute(Callback onResult) { add({Kind::AGAIN}, std::move(onResult)); }

void RequestLoginToken::loginByPassword(const std::string& username, const std::string& password,
                                        Callback onResult) {
    add({Kind::BY_PASSWORD, username, password}, std::move(onResult));
}

void RequestLoginToken::createNewAutomatic(bool nuxBackgroundAccount, Callback onResult) {
    add({.kind = Kind::NEW_DEVICE_ACCOUNT, .nuxBackgroundAccount = nuxBackgroundAccount},
        std::move(onResult));
}

void RequestLoginToken::add(Login login, Callback onResult) {
    callers_.push_back({std::move(login), std::move(onResult)});
    // While a login runs, an equal one just joins the queue: two calls of execute() during one
    // request cause no second request, and finish() answers both.
    if (!running_) start();
}

void RequestLoginToken::start() {
    // This is a copy. The caller stays at the front of the queue until tell() takes it out, so
    // callers_ must not be empty here.
    running_ = callers_.front().login;
    switch (running_->kind) {
        case Kind::AGAIN: {
            const std::string method = auth_->getLoginMethod();
            return method == Auth::STEAM ? askSteam() : request(credentials(method));
        }
        case Kind::BY_PASSWORD: {
            return request(wire::write(wire::PasswordLogin{
                Auth::PASSWORD, auth_->getId(), running_->password, running_->username}));
        }
        case Kind::NEW_DEVICE_ACCOUNT: {
            return request(
                wire::write(wire::NewDeviceLogin{Auth::AUTOMATIC, auth_->getDevicePassword()}));
        }
    }
}

json::object RequestLoginToken::credentials(const std::string& method) {
    if (method == Auth::PASSWORD) {
        return wire::write(wire::PasswordLogin{method, auth_->getId(), auth_->getPassword()});
    }
    // The record of the device's account may be damaged; then the last account is the device's.
    const std::string device = auth_->getDeviceAccountId();
    return wire::write(wire::DeviceLogin{method, device.empty() ? auth_->getId() : device,
                                         auth_->getDevicePassword()});
}

void RequestLoginToken::askSteam() {
    // Listens before it sends, because the result may come while send() is still running.
    listen(SteamEvent::CONNECT_RESULT, &RequestLoginToken::onSteamTicket);
    send(SteamEvent::CONNECT);
}

void RequestLoginToken::onSteamTicket(const SteamTicket& ticket) {
    unlisten(SteamEvent::CONNECT_RESULT, &RequestLoginToken::onSteamTicket);
    request({{"method", Auth::STEAM}, {"steamAuthTicket", textOrNull(ticket.authTicket)}});
}

void RequestLoginToken::request(const json::object& vars) {
    request_ = std::make_shared<RemoteRequest>(RemoteRequest::LOGIN);
    request_->method = "POST";
    request_->vars = vars;
    request_->isInBackground = running_->nuxBackgroundAccount;
    // The bare address is captured for comparison, to drop a late reply once finish() or cancel()
    // has reset request_.
    http_->get(request_, life_.guard([this, request = request_.get()](const json::value& reply) {
        if (request == request_.get()) onReply(reply);
    }));
}

void RequestLoginToken::onReply(const json::value& reply) {
    if (platform::member(reply, "result") != "success") return finish(LoginResult::INVALID);
    // Must come before keep(): User::setup() sends READY, and onReady() would otherwise end an
    // AGAIN login as a success before it is known whether the account was kept.
    request_.reset();
    const bool isKept = keep(wire::read<wire::AccountReply>(reply.get_object()));
    finish(isKept ? LoginResult::SUCCESS : LoginResult::SAVE_ERROR);
}

bool RequestLoginToken::keep(wire::AccountReply account) {
    // Whatever needs running_ is done before setup(), whose events may reach a listener that calls
    // cancel().
    switch (running_->kind) {
        case Kind::AGAIN:
            break;
        case Kind::BY_PASSWORD:
            auth_->saveLoginMethod(Auth::PASSWORD);
            // A password that can't be saved opens a dialog but doesn't change the result, which
            // comes from setup().
            if (!auth_->savePassword(running_->password)) {
                dialogs_->basic(localeText("dialog.login.outOfMemory"));
            }
            break;
        case Kind::NEW_DEVICE_ACCOUNT:
            if (running_->nuxBackgroundAccount) account.nuxBackgroundAccount = true;
            break;
    }
    return user_->setup(account);
}

// The player has got an account in another way, from which a late reply must not take them back.
void RequestLoginToken::onReady() {
    if (request_ && running_->kind == Kind::AGAIN) finish(LoginResult::SUCCESS);
}

// The rest of the login can't be written either, and each failure opens a dialog in place of the
// one before. This one is the last.
void RequestLoginToken::onNotKept() { restart(1, &RequestLoginToken::tellOfLoss); }

void RequestLoginToken::tellOfLoss() { dialogs_->basic(localeText("dialog.login.outOfMemory")); }

void RequestLoginToken::onFail(const RequestFailure& failure) {
    if (!request_ || failure.request != request_) return;
    finish(failure.code == "banned"      ? LoginResult::BANNED
           : failure.code == "outofdate" ? LoginResult::OUT_OF_DATE
                                         : LoginResult::DISCONNECT);
}

/// Whoever doesn't wait for their login by password stays who they were.
void RequestLoginToken::onLeft() {
    // A running login by password ends through finish(). Otherwise the running login goes on, and
    // just the queued logins by password are answered.
    if (running_ && running_->kind == Kind::BY_PASSWORD) {
        http_->giveUp(*request_);
        return finish(LoginResult::DISCONNECT);
    }
    tell(LoginResult::DISCONNECT,
         [](const Caller& caller) { return caller.login.kind == Kind::BY_PASSWORD; });
}

bool RequestLoginToken::refuse(const std::shared_ptr<RemoteRequest>& request) {
    if (request != request_) return false;
    finish(LoginResult::INVALID);
    return true;
}

void RequestLoginToken::finish(LoginResult result) {
    if (!running_) return;
    // running_ is emptied before the callbacks run, so a callback that asks for a login starts the
    // next one at once, from the front of the queue.
    const Login login = *std::exchange(running_, std::nullopt);
    request_.reset();
    // Who only wants to be logged in again is content with any login.
    tell(result, [&](const Caller& caller) {
        // A login by password that succeeds also answers the waiting AGAIN callers. If it fails,
        // they stay queued and get their own turn.
        return caller.login == login ||
               (result == LoginResult::SUCCESS && caller.login.kind == Kind::AGAIN);
    });
    // A callback may already have started the next login; a second start() would replace it.
    if (!running_ && !callers_.empty()) start();
}

void RequestLoginToken::tell(LoginResult result,
                             const std::function<bool(const Caller& caller)>& isMeant) {
    // Moves those who are meant to the front, with the order kept on both sides. They are copied
    // out and erased before the calls, since a callback may add to callers_ and so invalidate its
    // iterators.
    const auto others = std::stable_partition(callers_.begin(), callers_.end(), isMeant);
    const std::vector<Caller> done(callers_.begin(), others);
    callers_.erase(callers_.begin(), others);
    for (const Caller& caller : done) caller.onResult(result);
}

void RequestLoginToken::cancel() {
    // A ticket that comes later must not start a request.
    unlisten(SteamEvent::CONNECT_RESULT, &RequestLoginToken::onSteamTicket);
    running_.reset();
    request_.reset();
    // The queue is swapped out first, so a login that a callback asks for isn't told LOGGED_OUT as
    // well.
    for (const Caller& caller : std::exchange(callers_, {})) {
        caller.onResult(LoginResult::LOGGED_OUT);
    }
}

}  // namespace quill
