#include "client/framework/app/AppPauseState.h"

#include <algorithm>

#include "client/framework/config/PlatformConstants.h"
#include "platform/app/NativeStage.h"
#include "platform/app/Runtime.h"
#include "platform/events/CallEach.h"

namespace quill {

INJECTABLE(AppPauseState)
INJECTABLE(StopEverythingOnDeactivateStrategy)

bool StopEverythingOnDeactivateStrategy::shouldBeStopped() const {
    return !platform_->isPC() && runtime_->osName().find("Mac OS") == std::string::npos;
}

void AppPauseState::setup(platform::NativeStage* stage) {
    if (!stage) return;
    stage->listen(platform::StageEvent::ACTIVATED, life_, this, &AppPauseState::onActivate);
    stage->listen(platform::StageEvent::DEACTIVATED, life_, this, &AppPauseState::onDeactivate);
}

void AppPauseState::unpauseCallback(std::function<void()> function) {
    queue_.push_back({{}, std::move(function)});
}

void AppPauseState::addOnce(std::vector<Callback>& callbacks, Callback callback) {
    if (std::ranges::count(callbacks, callback.callee, &Callback::callee) == 0) {
        callbacks.push_back(std::move(callback));
    }
}

void AppPauseState::onDeactivate() {
    if (stopEverything_->shouldBeStopped()) paused_ = true;
}

void AppPauseState::onActivate() {
    paused_ = false;
    std::vector<Callback> due = permanent_;
    // What these queue waits for the next activation.
    std::ranges::move(std::exchange(queue_, {}), std::back_inserter(due));
    platform::callEach(due, [](const Callback& callback) { callback.function(); });
}

}  // namespace quill
