#include "client/core/session/LoginSyncs.h"

#include "base/Received.h"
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

void LoginSyncHttp::begin() {
    constexpr const char* REWARDS = "getRewardsv2";
    backlog_->purge(REWARDS);
    ask(REWARDS);
}

void LoginSyncSocket::begin() {
    const auto isStarted = [](const Received& answer) {
        return answer.flag("result") ? Judgement::RIGHT : Judgement::WRONG;
    };
    askMeta({.route = "gameStarted", .answerRoute = "gameStartedResult", .judge = isStarted});
}

void SendClientId::begin() {
    askMeta({.route = "saveClientId",
             .answerRoute = "saveClientIdResult",
             .data = {{"clientId", clientId_->getId()}},
             .judge = withoutError});
}

void VerifyClientId::execute() {
    reset();
    SessionStep::execute([](bool) {});
}

void VerifyClientId::begin() {
    askMeta({.route = "checkClientId",
             .answerRoute = "checkClientIdResult",
             .data = {{"clientId", clientId_->getId()}}});
}

bool VerifyClientId::take(const json::value& answer) {
    if (!toFlag(platform::member(answer, "valid"))) send(MenuEvent::CRITICAL_FAILURE_REBOOT);
    return true;
}

}  // namespace quill
