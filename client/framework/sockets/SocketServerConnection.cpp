#include "client/framework/sockets/SocketServerConnection.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "base/ClassInfo.h"
#include "base/ServerLoaded.h"
#include "client/framework/app/AppPauseState.h"
#include "client/framework/config/AppVersionModel.h"
#include "client/framework/config/Config.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/sockets/SocketClientProcessId.h"
#include "client/framework/sockets/SocketEvent.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/Json.h"
#include "platform/tween/Clock.h"
#include "wire/messages/Session.h"

namespace quill {

INJECTABLE(SocketClientProcessId)

INJECTABLE(SocketServerConnection)

namespace {

constexpr std::int64_t AUTHENTICATION_INTERVAL = 10'000;  // milliseconds
constexpr std::int32_t PATIENT_ATTEMPTS = 3;
constexpr double PATIENCE = 2.5;
constexpr std::int64_t LONGEST_NAP = 60'000;  // milliseconds
constexpr double BETWEEN_LOOKS = 3;

}  // namespace

void SocketServerConnection::postConstruct() {
    listen(UserEvent::READY, &SocketServerConnection::onUserReady);
}

void SocketServerConnection::setup(const std::string& serverName, const std::string& url,
                                   const std::vector<std::int32_t>& ports) {
    serverName_ = serverName;
    url_ = url;
    ports_ = ports;
    raw_.setup(url, ports);
}

bool SocketServerConnection::match(std::string_view url,
                                   const std::vector<std::int32_t>& ports) const {
    return url_ == url && ports_ == ports;
}

void SocketServerConnection::setKeepAliveStrategy(double pingTimer, double timeoutWait) {
    pingInterval_ = pingTimer;
    pongTimeout_ = timeoutWait;
}

void SocketServerConnection::startConnection() {
    wanted_ = true;
    connectNow();
}

void SocketServerConnection::endConnection() {
    wanted_ = false;
    raw_.close();
}

void SocketServerConnection::connectNow() {
    cancel(&SocketServerConnection::connectNow);
    if (raw_.isConnected()) return;
    clearKeepAlive();
    raw_.connect();
}

// --- Sending

void SocketServerConnection::send(const std::string& route, platform::Message data) {
    if (!data) data = std::make_shared<json::object>();
    (*data)["route"] = route;
    const std::string account = auth_->getId();
    if (account.empty()) return;
    if (raw_.isConnected()) {
        sendText(platform::writeJson(*data));
    } else {
        backlog_.push_back({account, std::move(data)});
    }
}

void SocketServerConnection::sendText(std::string_view text) {
    raw_.sendBinary(encodeClientMessage(text));
}

void SocketServerConnection::removeBacklog(std::string_view route) {
    std::erase_if(backlog_, [route](const WaitingMessage& waiting) {
        return toPlainText(platform::member(*waiting.message, "route")) == route;
    });
}

void SocketServerConnection::logout() {
    authenticated_ = false;
    // The next account logs in at once, though the server may still owe this one an answer.
    forgetAuthentication();
    json::object message = {{"route", wire::LogOut::ROUTE}};
    wire::write(wire::LogOut{process_->id()}, message);
    sendText(platform::writeJson(message));
}

void SocketServerConnection::sendHeldMessages() {
    const std::string account = auth_->getId();
    for (const RefusedMessage& refused : std::exchange(refused_, {})) {
        if (refused.account == account) sendText(refused.text);
    }
    for (const WaitingMessage& waiting : std::exchange(backlog_, {})) {
        if (waiting.account == account) sendText(platform::writeJson(*waiting.message));
    }
}

// --- Authentication

void SocketServerConnection::authenticate() {
    if (authenticationTime_ && now() - *authenticationTime_ <= AUTHENTICATION_INTERVAL) return;
    const std::string id = auth_->getId();
    if (id.empty()) return;
    ++authenticationAttempts_;
    authenticationTime_ = now();
    wire::LogIn login{id, auth_->getToken(), config_->platform(), version_->get(), process_->id()};
    if (serverName() == ServerName::CHAT_SERVER && config_->env == "stage") {
        login.authSource = "stage";
    }
    json::object message = {{"route", wire::LogIn::ROUTE}};
    wire::write(std::move(login), message);
    sendText(platform::writeJson(message));
}

void SocketServerConnection::onUserReady() {
    if (authenticationAttempts_ < PATIENT_ATTEMPTS) return authenticate();
    restart(PATIENCE, &SocketServerConnection::authenticate);
}

void SocketServerConnection::forgetAuthentication() {
    authenticationAttempts_ = 0;
    authenticationTime_.reset();
}

// --- The connection's life

void SocketServerConnection::onOpen() {
    afterError_.reset();
    afterClose_.reset();
    authenticationTime_.reset();
    if (!wanted_) return raw_.close();
    startDate_ = startDate();
    watchDate();
    authenticate();
    clearKeepAlive();
    connectionMonitor();
}

void SocketServerConnection::onClosed() {
    authenticated_ = false;
    forgetAuthentication();
    clearKeepAlive();
    cancel(&SocketServerConnection::watchDate);
    if (!wanted_) return;
    after(afterClose_.next(), &SocketServerConnection::connectNow);
}

void SocketServerConnection::onIoError() {
    after(afterError_.next(), &SocketServerConnection::connectNow);
}

void SocketServerConnection::connectionMonitor() {
    if (keepAlivePending_) return;
    cancel(&SocketServerConnection::connectionMonitor);
    keepAlivePending_ = true;
    raw_.sendKeepAlive();
    restart(pongTimeout_, &SocketServerConnection::onPongTimeout);
}

void SocketServerConnection::dataReceived() {
    clearKeepAlive();
    restart(pingInterval_ + 1, &SocketServerConnection::connectionMonitor);
    if (std::exchange(timedOut_, false)) fastBus_->send(SocketEvent::RECONNECTED);
}

void SocketServerConnection::clearKeepAlive() {
    keepAlivePending_ = false;
    cancel(&SocketServerConnection::onPongTimeout);
}

// Whoever has slept with their machine believes in times and days that are over. With a new line
// the server tells them all anew.
void SocketServerConnection::watchDate() {
    if (std::abs(startDate() - startDate_) > LONGEST_NAP) return onPongTimeout();
    restart(BETWEEN_LOOKS, &SocketServerConnection::watchDate);
}

void SocketServerConnection::onPongTimeout() {
    clearKeepAlive();
    timedOut_ = true;
    requestReboot();
}

// Only a line that was found dead is given up; a healthy one survives what it can't read.
void SocketServerConnection::requestReboot() {
    if (!timedOut_) return;
    clearKeepAlive();
    raw_.close();
    connectNow();
}

std::int64_t SocketServerConnection::now() const { return clock_->microseconds() / 1000; }
std::int64_t SocketServerConnection::startDate() const { return clock_->wallTime() - now(); }

// --- Receiving

void SocketServerConnection::onPayload(platform::BytesView payload) {
    const auto text = decodeServerMessage(payload);
    if (!text) return requestReboot();
    auto value = platform::parseJson(*text, MAX_INFLATED_SIZE);
    if (!value) return requestReboot();
    if (!isSomething(*value)) return;
    platform::Message message;
    if (value->is_object())
        message = std::make_shared<json::object>(std::move(value->get_object()));
    if (!pauseState_->paused()) return handle(message);
    pauseState_->unpauseCallback(life_.guard([this, message] { handle(message); }));
}

void SocketServerConnection::handle(const platform::Message& message) {
    const std::string route = message ? toPlainText(platform::member(*message, "route")) : "";
    if (route.empty()) return requestReboot();
    if (route == wire::BadToken::ROUTE) {
        onBadToken();
    } else if (route == wire::ConnectionError::ROUTE) {
        requestReboot();
    } else if (route == wire::Authenticated::ROUTE) {
        onAuthenticated(message);
    } else if (route == wire::AccessDenied::ROUTE) {
        onAccessDenied(message);
    } else {
        // Should the player go on here all the same, this is another run to the servers.
        if (route == wire::OtherDevice::ROUTE) process_->renew();
        service_->deliver(serverName_, route, message);
    }
    dataReceived();
}

void SocketServerConnection::onBadToken() {
    forgetAuthentication();
    if (!wanted_) return raw_.close();
    fastBus_->send(SocketEvent::NEED_AUTH, {serverName()});
}

void SocketServerConnection::onAuthenticated(const platform::Message& message) {
    (*message)["serverName"] = serverName();
    service_->tellLogin(message);
    forgetAuthentication();
    // The line may have broken while this message waited for the application to wake up.
    if (!raw_.isConnected()) return;
    authenticated_ = true;
    sendHeldMessages();
}

void SocketServerConnection::onAccessDenied(const platform::Message& message) {
    refused_.push_back({auth_->getId(), toPlainText(platform::member(*message, "rawMessage"))});
    authenticate();
}

}  // namespace quill
