#include "client/core/session/SocketConnectionsManager.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/core/match/MatchLoadingModel.h"
#include "client/core/matchmaking/RealtimeQueueManager.h"
#include "client/core/notifications/NotificationsEvent.h"
#include "client/core/session/SplashConnection.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/sockets/SocketEvent.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/app/NativeStage.h"
#include "platform/tween/NextFrame.h"
#include "rules/state/match/MatchModel.h"
#include "wire/messages/Session.h"

namespace quill {

INJECTABLE(SocketConnectionsManager)

void SocketConnectionsManager::postConstruct() {
    using Manager = SocketConnectionsManager;
    after(platform::NEXT_FRAME, &Manager::updateConnection);
    listen(SocketEvent::NEED_CHANGED, &Manager::updateConnection);
    listen(StateEvent::DISPLAYED, &Manager::onDisplayed);
    listen(SocketEvent::DATA_TIMEOUT_ONE_TRY, &Manager::onDataTimeout);
    listen(UserEvent::CHANGED, &Manager::onUserChanged);
    listen(UserEvent::READY, &Manager::onUserReady);
    stage_->listen(platform::StageEvent::ACTIVATED, life_, this, &Manager::updateConnection);
    stage_->listen(platform::StageEvent::DEACTIVATED, life_, this, &Manager::updateConnection);
    socket_->addListener(wire::OtherDevice::ROUTE, life_, this, &Manager::onOtherDevice);
}

void SocketConnectionsManager::updateConnection() {
    const bool needed = needsServers();
    for (const std::string& server : socket_->getAllServers()) {
        if (needed) {
            socket_->startConnection(server);
        } else {
            socket_->endConnection(server);
        }
    }
    const bool fast = needsFastPing();
    socket_->setKeepAliveStrategy(ServerName::MULTIPLAYER_SERVER, fast ? 8 : 60, fast ? 5 : 10);
}

bool SocketConnectionsManager::needsServers() const { return !ending_ && !isSplashIdle(); }

bool SocketConnectionsManager::isSplashIdle() const {
    if (states_->state() != States::SPLASH_SCREEN) return false;
    const auto splash = viewControl_->findView<SplashConnection>();
    if (!splash || splash->startNux() || splash->needConnection()) return false;
    const bool changing = states_->loading() && !states_->pendingState().empty();
    return !changing && !matchLoading_->isLoadingNuxMatch;
}

bool SocketConnectionsManager::needsFastPing() const {
    const std::string& state = states_->state();
    return queue_->isInQueue() || state == States::NEW_GAME_MULTIPLAYER ||
           state == States::DRAFT_MAIN || (state == States::GAME && match_->current());
}

void SocketConnectionsManager::onDisplayed() {
    updateConnection();
    if (states_->prevState() == States::SPLASH_SCREEN) {
        after(platform::NEXT_FRAME, &SocketConnectionsManager::updateConnection);
    }
}

void SocketConnectionsManager::onDataTimeout() {
    if (!needsServers()) return;
    for (const std::string& server : socket_->getAllServers()) socket_->connectionMonitor(server);
}

void SocketConnectionsManager::onUserChanged() {
    socket_->logoutAll();
    updateConnection();
    send(NotificationsEvent::UPDATE_TOKEN);
}

void SocketConnectionsManager::onUserReady() { send(NotificationsEvent::UPDATE_TOKEN); }

void SocketConnectionsManager::onOtherDevice(const platform::Message&) {
    ending_ = true;
    socket_->endAllConnections();
    windows_->hideAll();  // they belong to an account that is played elsewhere now
    if (states_->state() == States::SPLASH_SCREEN) return finishEnding();
    // Heard after onDisplayed(), so the connections stay ended on that screen.
    listen(StateEvent::DISPLAYED, &SocketConnectionsManager::finishEnding);
    send(StateEvent::SWITCH_STATE, {States::SPLASH_SCREEN});
}

void SocketConnectionsManager::finishEnding() {
    ending_ = false;
    unlisten(StateEvent::DISPLAYED, &SocketConnectionsManager::finishEnding);
    if (const auto splash = viewControl_->findView<SplashConnection>()) splash->waitForPlayer();
    dialogs_->basic(localeText("loggedInOtherDevice"));
}

}  // namespace quill
