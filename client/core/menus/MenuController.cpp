#include "client/core/menus/MenuController.h"

#include "base/Debug.h"
#include "client/controller/MenuEvent.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/core/menus/HoldsBack.h"
#include "client/core/session/StartGameDataLoader.h"
#include "client/core/settings/UpdateFullScreenMode.h"
#include "client/core/settings/UserSettings.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(MenuController)

void MenuController::postConstruct() {
    listen(MenuEvent::BACK, &MenuController::onBack);
    listen(MenuEvent::DISABLE_FULL_SCREEN, &MenuController::onDisableFullScreen);
    listen(MenuEvent::SURRENDER_CONFIRMED, &MenuController::onSurrender);
    listen(MenuEvent::CRITICAL_FAILURE_REBOOT, &MenuController::onReboot);
}

void MenuController::onBack() {
    if (!states_->firstStateLoaded() || viewControl_->isLocked()) return;
    const auto screen = viewControl_->findView<HoldsBack>();
    if (screen && !screen->mayGoBack()) return;
    // Nothing lies behind the start screen.
    if (states_->state() != States::START_SCREEN) send(StateEvent::BACK_STATE);
}

void MenuController::onDisableFullScreen() {
    // In a window the same key leads one step back.
    if (!settings_->fullScreen()) {
        if (!viewControl_->isLocked() && !windows_->touchBesideTop()) onBack();
        return;
    }
    // The change of the window loads the screen anew.
    if (!states_->reloadAllowed || states_->loading()) return;
    settings_->setFullScreenMode(false);
    fullScreen_->updateFullScreen();
}

void MenuController::onSurrender() {
    if (match_->current()) send(ActionEvent::DO, std::make_shared<SurrenderAction>(player_->id()));
}

void MenuController::onReboot() {
    debug_->stackTrace();
    sessionData_->reset();
    windows_->hideAll();
    send(StateEvent::SWITCH_STATE, {States::SPLASH_SCREEN});
}

}  // namespace quill
