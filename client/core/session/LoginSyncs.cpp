#include "client/core/session/LoginSyncs.h"

#include "client/controller/MenuEvent.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/framework/http/AccessDeniedResendBacklog.h"
#include "client/framework/identity/ClientId.h"
#include "wire/messages/Api.h"
#include "wire/messages/Session.h"

namespace quill {

INJECTABLE(LoginSyncHttp)
INJECTABLE(LoginSyncSocket)
INJECTABLE(SendClientId)
INJECTABLE(VerifyClientId)

void LoginSyncHttp::begin() {
    constexpr const char* REWARDS = wire::Api::REWARDS;
    backlog_->purge(REWARDS);
    ask(REWARDS);
}

void LoginSyncSocket::begin() {
    const auto isStarted = [](const wire::GameStartedResult& answer) {
        return answer.result ? Judgement::RIGHT : Judgement::WRONG;
    };
    askMeta(metaQuestion(wire::GameStarted(), isStarted));
}

void SendClientId::begin() {
    askMeta(metaQuestion(wire::SaveClientId{clientId_->getId()}, withoutError));
}

void VerifyClientId::execute() {
    reset();
    SessionStep::execute([](bool) {});
}

void VerifyClientId::begin() { askMeta(metaQuestion(wire::CheckClientId{clientId_->getId()})); }

bool VerifyClientId::take(const json::value& answer) {
    if (!wire::read<wire::ClientIdChecked>(answer.get_object()).valid)
        send(MenuEvent::CRITICAL_FAILURE_REBOOT);
    return true;
}

}  // namespace quill
