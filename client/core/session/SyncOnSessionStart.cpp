#include "client/controller/ForbidAutomaticRequests.h"
#include "client/controller/MenuEvent.h"
#include "client/controller/ScreenLockTracker.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/core/account/User.h"
#include "client/core/session/LoginSyncs.h"
#include "client/core/session/SessionStep.h"
#include "client/framework/app/SessionEvent.h"
#include "client/framework/config/PlatformConstants.h"
#include "platform/app/NativeStage.h"
#include "platform/tween/NextFrame.h"

namespace quill {

/// Tells the server of each new session, and asks it after every absence whether the account still
/// plays here.
class SyncOnSessionStart : public BusDispatcher {
public:
    void postConstruct();

private:
    void onNewSession();
    void onActivated();
    void sync(SessionStep& step);
    bool isForbidden();

    Inject<ForbidAutomaticRequests> forbid_;
    Inject<LoginSyncHttp> rewards_;
    Inject<LoginSyncSocket> gameStarted_;
    Inject<PlatformConstants> platform_;
    Inject<User> user_;
    Inject<VerifyClientId> clientId_;
    Inject<WindowController> windows_;
    Inject<platform::NativeStage> stage_;
};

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
    lock->lock(Lock::WAIT);
    step.execute([this, lock](bool success) {
        lock->unlock(Lock::WAIT);
        if (!success) send(MenuEvent::CRITICAL_FAILURE_REBOOT);
    });
}

void SyncOnSessionStart::onActivated() {
    if (isForbidden() || platform_->isPC()) return;
    after(platform::NEXT_FRAME, [this] { clientId_->execute(); });
}

}  // namespace quill
