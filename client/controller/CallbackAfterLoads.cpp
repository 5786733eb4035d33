/*
 * Delays a callback until the application is awake and a screen stands with no load running.
 * execute first waits out a pause, then whenAwake either calls at once or waits for DISPLAYED.
 * executeBehindTitle adds a second wait if that screen is the splash screen.
 */
#include "client/controller/CallbackAfterLoads.h"

#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/framework/app/AppPauseState.h"

namespace quill {

INJECTABLE(CallbackAfterLoads)

void CallbackAfterLoads::execute(std::function<void()> callback) {
    if (pauseState_->paused()) {
        pauseState_->unpauseCallback(
            life_.guard([this, callback = std::move(callback)] { whenAwake(callback); }));
    } else {
        whenAwake(std::move(callback));
    }
}

void CallbackAfterLoads::executeBehindTitle(std::function<void()> callback) {
    execute([this, callback = std::move(callback)] {
        if (!isOnTitle()) return callback();
        const auto once = std::make_shared<platform::Lifetime>();
        fastBus_->listen(StateEvent::DISPLAYED, *once, [this, once, callback] {
            if (isOnTitle()) return;
            // Renewed before the call, so that a later DISPLAYED doesn't call back again.
            once->renew();
            callback();
        });
    });
}

bool CallbackAfterLoads::isOnTitle() const { return states_->state() == States::SPLASH_SCREEN; }

void CallbackAfterLoads::whenAwake(std::function<void()> callback) {
    if (!states_->loading() && !states_->state().empty() && states_->firstStateLoaded()) {
        callback();
        return;
    }
    const auto once = std::make_shared<platform::Lifetime>();
    fastBus_->listen(StateEvent::DISPLAYED, *once, [once, callback] {
        once->renew();
        callback();
    });
    // The old screen stays, unless the load was given up for another one.
    fastBus_->listen(StateEvent::CANCELLED, *once, [this, once, callback] {
        once->renew();
        // CANCELLED goes out before a replacing load has started, so checking at once could call
        // back too early. The later check finds either that load or the old screen at rest.
        after(0, [this, callback] { whenAwake(callback); });
    });
}

}  // namespace quill
