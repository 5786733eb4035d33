#include "client/core/session/LoginSyncs.h"

#include "base/ServerLoaded.h"
#include "client/controller/MenuEvent.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/framework/http/AccessDeniedResendBacklog.h"
#include "client/framework/identity/ClientId.h"
#include "platform/data/Json.h"

namespace quill {

INJECTABLE(LoginSyncHttp)
INJECTABLE(LoginSyncSocket)
INJECTABLE(SendClientId)
INJECTABLE(VerifyClientId)

using platform::member;

namespace {

constexpr const char* REWARDS = "getRewardsv2";
constexpr const char* STARTED = "gameStarted";
constexpr const char* SAVE = "saveClientId";
constexpr const char* CHECK = "checkClientId";

}  // namespace

void LoginSyncHttp::begin() {
    backlog_->purge(REWARDS);
    ask(REWARDS);
}

void LoginSyncSocket::postConstruct() {
    SessionStep::postConstruct();
    requests_->addListener("gameStartedResult", life_, this, &LoginSyncSocket::onResult);
}

void LoginSyncSocket::begin() { askMeta(STARTED, {}); }

void LoginSyncSocket::onResult(const platform::Message& message) {
    if (toFlag(member(*message, "result"))) {
        requests_->onSuccess(STARTED);
    } else {
        requests_->failure(STARTED);
    }
}

void SendClientId::postConstruct() {
    SessionStep::postConstruct();
    requests_->addListener("saveClientIdResult", life_, this, &SendClientId::onResult);
}

void SendClientId::begin() { askMeta(SAVE, {{"clientId", clientId_->getId()}}); }

void SendClientId::onResult(const platform::Message& message) {
    if (isSomething(member(*message, "error"))) {
        requests_->failure(SAVE);
    } else {
        requests_->onSuccess(SAVE);
    }
}

void VerifyClientId::postConstruct() {
    SessionStep::postConstruct();
    requests_->addListener("checkClientIdResult", life_, this, &VerifyClientId::onResult);
}

void VerifyClientId::execute() {
    reset();
    SessionStep::execute([](bool) {});
}

void VerifyClientId::begin() { askMeta(CHECK, {{"clientId", clientId_->getId()}}); }

void VerifyClientId::onResult(const platform::Message& message) {
    requests_->onSuccess(CHECK);
    if (!toFlag(member(*message, "valid"))) send(MenuEvent::CRITICAL_FAILURE_REBOOT);
}

}  // namespace quill
