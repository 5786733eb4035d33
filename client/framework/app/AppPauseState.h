#pragma once

#include <functional>
#include <vector>

#include "base/Inject.h"
#include "platform/events/Callee.h"
#include "platform/events/Lifetime.h"

namespace platform {
class NativeStage;
class Runtime;
}  // namespace platform

namespace quill {

class PlatformConstants;

/// Whether the client stops while nobody sees it. Desktop builds go on.
class StopEverythingOnDeactivateStrategy {
public:
    bool shouldBeStopped() const;

private:
    Inject<PlatformConstants> platform_;
    Inject<platform::Runtime> runtime_;
};

/// Whether the application sleeps in the background, and the work that waits until it is back.
class AppPauseState {
public:
    void setup(platform::NativeStage* stage);

    bool paused() const { return paused_; }
    /// The same flag, as loaders and the removal of screens read it.
    bool haltAssetLoading() const { return paused_; }

    /// Runs the function once, at the next activation.
    void unpauseCallback(std::function<void()> function);
    /// The same, unless this method of this object waits already.
    template <class Owner, class Class, class... Args, class... Values>
    void uniqueUnpauseCallback(const platform::Lifetime& life, Owner* owner,
                               void (Class::*method)(Args...), Values... values) {
        addOnce(queue_, {platform::Callee(static_cast<const Class*>(owner), method),
                         life.guard([=] { (owner->*method)(values...); })});
    }
    /// Runs the method at every activation; adding it twice is adding it once.
    template <class Owner, class Class>
    void permanentUnpauseCallback(const platform::Lifetime& life, Owner* owner,
                                  void (Class::*method)()) {
        addOnce(permanent_, {platform::Callee(static_cast<const Class*>(owner), method),
                             life.guard([=] { (owner->*method)(); })});
    }

private:
    struct Callback {
        platform::Callee callee;
        std::function<void()> function;
    };

    void onActivate();
    void onDeactivate();
    static void addOnce(std::vector<Callback>& callbacks, Callback callback);

    Inject<StopEverythingOnDeactivateStrategy> stopEverything_;
    bool paused_ = false;
    std::vector<Callback> queue_;
    std::vector<Callback> permanent_;
    platform::Lifetime life_;
};

}  // namespace quill
