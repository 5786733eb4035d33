/*
 * Turns menu events into changes of state, settings or match. Each handler first checks whether
 * its request fits the moment, except for the reboot, which goes ahead at any time. Surrender is
 * the one flow with a second step: outside realtime matches, surrender_ holds the action until its
 * display is over, and then the turn is submitted.
 */
#include "core/game_menus/MenuController.h"

#include "controller/bus/MenuEvent.h"
#include "controller/bus/StateEvent.h"
#include "controller/bus/States.h"
#include "controller/state/StateController.h"
#include "controller/view/ViewController.h"
#include "controller/window/WindowController.h"
#include "core/game/gameplay/actions/ActionEvent.h"
#include "core/game/gameplay/actions/TurnActions.h"
#include "core/game/gameplay/player/CurrentPlayer.h"
#include "core/game/gameplay/turns/TurnEvent.h"
#include "core/game/match/InRealtimeMatchStrategy.h"
#include "core/game/match/MatchModel.h"
#include "core/game_menus/UpdateFullScreenMode.h"
#include "core/session/StartGameDataLoader.h"
#include "core/user/settings/UserSettings.h"
#include "framework/debug/Debug.h"

namespace client {

INJECTABLE(MenuController)

void MenuController::postConstruct() {
    listen(MenuEvent::BACK, &MenuController::onBack);
    listen(MenuEvent::DISABLE_FULL_SCREEN, &MenuController::onDisableFullScreen);
    listen(MenuEvent::SURRENDER_CONFIRMED, &MenuController::onSurrender);
    listen(MenuEvent::CRITICAL_FAILURE_REBOOT, &MenuController::onReboot);
}

void MenuController::onBack() {
    if (!states_->firstStateLoaded() || viewControl_->isLocked()) return;
    // A match is left through its own menus, and nothing lies behind the start screen.
    if (states_->inGame() || states_->state() == States::START_SCREEN) return;
    send(StateEvent::BACK_STATE);
}

void MenuController::onDisableFullScreen() {
    // The change of the window loads the screen anew.
    if (!states_->reloadAllowed || states_->loading()) return;
    settings_->setFullScreenMode(false);
    fullScreen_->updateFullScreen();
}

void MenuController::onSurrender() {
    if (!match_->current()) return;
    // Shared, because the same object is both sent and remembered; onDisplayComplete knows it
    // again by its address.
    const auto surrender = std::make_shared<SurrenderAction>(player_->id());
    if (!realtimeMatch_->isActive()) {
        surrender_ = surrender;
        // Has to happen before DO is sent, or a display that completes at once would go unheard.
        listen(ActionEvent::DISPLAY_COMPLETE, &MenuController::onDisplayComplete);
    }
    send(ActionEvent::DO, {surrender});
}

void MenuController::onDisplayComplete(const std::shared_ptr<IAction>& action) {
    // Other actions report their display here too, and they must not submit the turn.
    if (action != surrender_) return;
    // Ends the wait, so that one surrender submits only once.
    unlisten(ActionEvent::DISPLAY_COMPLETE, &MenuController::onDisplayComplete);
    surrender_.reset();
    send(TurnEvent::SUBMIT_CONFIRMED);
}

void MenuController::onReboot() {
    debug_->stackTrace();
    // Session data is cleared and the windows are hidden before the switch, so that the splash
    // screen doesn't start with leftovers.
    sessionData_->reset();
    windows_->hideAll();
    send(StateEvent::SWITCH_STATE, {States::SPLASH_SCREEN});
}

}  // namespace client
