#include "core/session/SyncOnSessionStart.h"

#include "controller/bus/MenuEvent.h"
#include "controller/state/ForbidAutomaticRequests.h"
#include "controller/view/ScreenLockTracker.h"
#include "controller/view/ViewController.h"
#include "controller/window/WindowController.h"
#include "core/session/LoginSyncs.h"
#include "core/user/User.h"
#include "framework/app/localConfig/PlatformConstants.h"
#include "framework/session/SessionEvent.h"
#include "platform/app/NativeStage.h"

namespace client {

INJECTABLE(SyncOnSessionStart)

void SyncOnSessionStart::postConstruct() {
    listen(SessionEvent::NEW_SESSION, &SyncOnSessionStart::onNewSession);
    stage_->listen(platform::StageEvent::ACTIVATED, life_, this, &SyncOnSessionStart::onActivated);
}

bool SyncOnSessionStart::isForbidden() {
    return windows_->isShown(Windows::OUT_OF_DATE) || forbid_->isForbid() || !user_->hasId();
}

void SyncOnSessionStart::onNewSession() {
    gameStarted_->reset();
    rewards_->reset();
    if (isForbidden()) return;
    sync(*gameStarted_);
    sync(*rewards_);
}

void SyncOnSessionStart::sync(SessionStep& step) {
    const auto lock = viewControl_->getScreenLockObject();
    lock->lock();
    step.execute([this, lock](bool success) {
        lock->unlock();
        if (!success) send(MenuEvent::CRITICAL_FAILURE_REBOOT);
    });
}

void SyncOnSessionStart::onActivated() {
    constexpr double A_MOMENT = 0.01;
    if (isForbidden() || platform_->isPC()) return;
    after(A_MOMENT, [this] { clientId_->execute(); });
}

}  // namespace client
