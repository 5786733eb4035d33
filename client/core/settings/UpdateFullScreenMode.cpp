#include "client/core/settings/UpdateFullScreenMode.h"

#include "client/controller/ScreenLockTracker.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/core/settings/UserSettings.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/framework/display/UIScaling.h"
#include "platform/app/NativeStage.h"
#include "platform/tween/NextFrame.h"
#include "rules/play/show/BoardDisplay.h"

namespace quill {

INJECTABLE(UpdateFullScreenMode)

void UpdateFullScreenMode::postConstruct() {
    listen(UserSettings::LOADED, &UpdateFullScreenMode::onSettings);
}

void UpdateFullScreenMode::onSettings() {
    after(platform::NEXT_FRAME, &UpdateFullScreenMode::updateFullScreen);
}

void UpdateFullScreenMode::updateFullScreen() {
    const bool wanted = settings_->fullScreen();
    if (!platform_->isPC() || stage_->isFullScreen() == wanted) return;
    stage_->listen(platform::StageEvent::WINDOW_MODE_CHANGED, life_, this,
                   &UpdateFullScreenMode::onModeChanged);
    stage_->setFullScreen(wanted);
}

void UpdateFullScreenMode::onModeChanged() {
    after(platform::NEXT_FRAME, &UpdateFullScreenMode::redraw);
}

void UpdateFullScreenMode::redraw() {
    send(UIEvent::SCALED);
    if (states_->inGame()) {
        redrawMatch();
    } else if (!states_->state().empty() && !states_->loading()) {
        send(StateEvent::RELOAD, {states_->state()});
    } else {
        listen(StateEvent::DISPLAYED, &UpdateFullScreenMode::onDisplayed);
    }
    windows_->hideAll();
}

void UpdateFullScreenMode::redrawMatch() {
    const auto lock = viewControl_->getScreenLockObject();
    lock->lock();
    board_->disposeAll();
    after(platform::NEXT_FRAME, [this, lock] { board_->fastUpdate([lock] { lock->unlock(); }); });
}

void UpdateFullScreenMode::onDisplayed() {
    unlisten(StateEvent::DISPLAYED, &UpdateFullScreenMode::onDisplayed);
    after(platform::NEXT_FRAME, &UpdateFullScreenMode::reload);
}

void UpdateFullScreenMode::reload() { send(StateEvent::RELOAD); }

}  // namespace quill
