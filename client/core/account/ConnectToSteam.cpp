#include "client/core/account/ConnectToSteam.h"

#include "client/controller/WindowController.h"
#include "client/core/account/DesktopStore.h"
#include "client/core/account/RequestLoginToken.h"
#include "client/core/account/UserLoginPendingState.h"
#include "client/framework/identity/Auth.h"
#include "platform/data/Json.h"

namespace quill {

INJECTABLE(ConnectToSteam)

void ConnectToSteam::connect() {
    listen(SteamEvent::CONNECT_RESULT, &ConnectToSteam::onTicket);
    send(SteamEvent::CONNECT);
}

void ConnectToSteam::onTicket(const SteamTicket& ticket) {
    unlisten(SteamEvent::CONNECT_RESULT, &ConnectToSteam::onTicket);
    if (!ticket.error.empty()) return alert("account.steam.login.fail");
    ask(
        "connectSteam", {{"ticket", ticket.authTicket}}, {},
        [this](std::string_view result, const json::object&) {
            const bool refused = result == "inUse" || result == "invalid";
            if (refused) {
                alert(result == "inUse" ? "steamConnect.inUse" : "steamConnect.failed");
            } else {
                onLinked(result);
            }
            return !refused;
        },
        "GET");
}

void ConnectToSteam::onLinked(std::string_view steamId) {
    auth_->saveSteamId(std::string(steamId));
    send(SteamEvent::UPDATE);
    windows_->hideWindow(Windows::AUTH_OPTIONS);
    if (!pending_->pendingState.empty()) switchTo(pending_->pendingState);
}

void ConnectToSteam::disconnect() {
    ask(
        "disconnectSteam", {}, {},
        [this](std::string_view, const json::object&) {
            auth_->saveSteamId({});
            send(SteamEvent::UPDATE);
            return true;
        },
        "GET");
}

void ConnectToSteam::authenticate(std::function<void()> onSuccess, std::function<void()> onEnd) {
    beginLoadingForThis();
    requestLogin_->loginBySteam(life_.guard([=, this](LoginResult result) {
        if (result == LoginResult::SUCCESS && onSuccess) onSuccess();
        if (result == LoginResult::INVALID || result == LoginResult::SAVE_ERROR) {
            alert("steamConnect.failed");
        }
        if (onEnd) onEnd();
        endLoadingForThis();
    }));
}

}  // namespace quill
