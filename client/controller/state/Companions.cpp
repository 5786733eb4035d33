#include <malloc.h>

#include "controller/state/CallbackAfterLoads.h"
#include "controller/state/ForbidAutomaticRequests.h"
#include "controller/state/GarbageCollectOnSwitchState.h"
#include "controller/state/PreventLoadingCancel.h"
#include "controller/state/StateController.h"
#include "controller/state/StateEvent.h"
#include "controller/state/States.h"
#include "core/game/match/MatchLoadingModel.h"
#include "framework/app/AppPauseState.h"

namespace client {

INJECTABLE(PreventLoadingCancel)
INJECTABLE(ForbidAutomaticRequests)
INJECTABLE(CallbackAfterLoads)
INJECTABLE(GarbageCollectOnSwitchState)

bool PreventLoadingCancel::noCancel() const { return flag_ || matchLoading_->isLoadingNuxMatch; }

bool ForbidAutomaticRequests::isForbid() const {
    return states_->state() == States::SPLASH_SCREEN ||
           states_->pendingState() == States::SPLASH_SCREEN || !states_->firstStateLoaded();
}

void CallbackAfterLoads::execute(std::function<void()> callback) {
    if (pauseState_->paused()) {
        pauseState_->unpauseCallback(
            life_.guard([this, callback = std::move(callback)] { whenAwake(callback); }));
    } else {
        whenAwake(std::move(callback));
    }
}

void CallbackAfterLoads::whenAwake(std::function<void()> callback) {
    if (!states_->loading() && !states_->state().empty() && states_->firstStateLoaded()) {
        callback();
        return;
    }
    const auto once = std::make_shared<platform::Lifetime>();
    fastBus_->listen(StateEvent::DISPLAYED, *once, [once, callback = std::move(callback)] {
        once->renew();
        callback();
    });
}

void GarbageCollectOnSwitchState::postConstruct() {
    listen(StateEvent::SWITCH_STATE, &GarbageCollectOnSwitchState::onSwitch);
}

void GarbageCollectOnSwitchState::onSwitch(const StateChange& change) {
    if (change.state != States::GAME) after(3, &GarbageCollectOnSwitchState::reclaim);
}

void GarbageCollectOnSwitchState::reclaim() {
    cancel(&GarbageCollectOnSwitchState::reclaim);
    malloc_trim(0);
}

}  // namespace client
