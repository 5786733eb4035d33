#include <algorithm>

#include "base/Debug.h"
#include "client/controller/BusDispatcher.h"
#include "client/controller/MenuEvent.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/core/menus/HoldsBack.h"
#include "client/core/menus/PlayerWait.h"
#include "client/core/session/StartGameDataLoader.h"
#include "client/core/settings/UpdateFullScreenMode.h"
#include "client/core/settings/UserSettings.h"
#include "platform/app/NativeStage.h"

namespace quill {

/// Turns what menus and keys ask for into changes of the screen.
class MenuController : public BusDispatcher {
public:
    void postConstruct();

private:
    void onBack();
    void onEscape();
    /// False when nothing is open that one could go back from.
    bool goBack();
    void leaveFullScreen();
    void onReboot();

    Inject<Debug> debug_;
    Inject<UpdateFullScreenMode> fullScreen_;
    Inject<PlayerWait> wait_;
    Inject<platform::NativeStage> stage_;
    Inject<StartGameDataLoader> sessionData_;
    Inject<UserSettings> settings_;
    Inject<StateController> states_;
    Inject<WindowController> windows_;
};

INJECTABLE(MenuController)

void MenuController::postConstruct() {
    listen(MenuEvent::BACK, &MenuController::onBack);
    listen(MenuEvent::DISABLE_FULL_SCREEN, &MenuController::onEscape);
    listen(MenuEvent::CRITICAL_FAILURE_REBOOT, &MenuController::onReboot);
}

void MenuController::onBack() { goBack(); }

bool MenuController::goBack() {
    if (!states_->firstStateLoaded() || viewControl_->isLocked()) return true;
    const auto screen = viewControl_->findView<HoldsBack>();
    if (screen && !screen->mayGoBack()) return true;
    // A match is left through its own menus, and nothing lies behind the start screen.
    constexpr const char* FIRST[] = {States::GAME, States::START_SCREEN, States::SPLASH_SCREEN};
    if (std::ranges::count(FIRST, states_->state())) return false;
    send(StateEvent::BACK_STATE);
    return true;
}

/// The key closes what lies on top, then it leads back, and in the end it leaves the full screen.
void MenuController::onEscape() {
    if (wait_->isWayOutShown) return wait_->leave();
    if (viewControl_->isLocked() || windows_->goBackFromTop()) return;
    if (stage_->takesText()) return;  // the field lets go of the keys by itself
    if (!goBack()) leaveFullScreen();
}

void MenuController::leaveFullScreen() {
    // The change of the window loads the screen anew.
    if (!settings_->fullScreen() || !states_->reloadAllowed || states_->loading()) return;
    settings_->setFullScreenMode(false);
    fullScreen_->updateFullScreen();
}

void MenuController::onReboot() {
    debug_->stackTrace();
    sessionData_->reset();
    windows_->hideAll();
    send(StateEvent::SWITCH_STATE, {States::SPLASH_SCREEN});
}

}  // namespace quill
