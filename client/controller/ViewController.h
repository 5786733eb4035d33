#pragma once

#include <memory>
#include <vector>

#include "base/Inject.h"
#include "client/framework/input/TapEvents.h"
#include "platform/display/Container.h"
#include "platform/display/Touch.h"

namespace quill {

class AppPauseState;
class Injector;
class MainView;
class ScreenLockTracker;
class TransitionView;
class WindowView;

/// Arranges what lies on the main view, and owns the shared input lock.
class ViewController {
public:
    ViewController();
    ~ViewController();

    /// The current lock, made on the first call.
    std::shared_ptr<ScreenLockTracker> getScreenLockObject();
    bool isActiveLocker(const ScreenLockTracker* tracker) const;
    bool isLocked() const;
    /// Whether somebody who waits holds the lock.
    bool isWaitedFor() const;
    /// Voids every count, whoever holds it.
    void resetLocks();
    /// Lets the screens, the windows and all on the transition layer take touches, or not.
    void updateLocks();
    /// Whether the display takes touches is settled from now on, whatever the lock says, as long as
    /// it stays where it was added: what only shows something lets them pass, and a way out of a
    /// wait takes them.
    void settleTouches(const std::shared_ptr<platform::DisplayObject>& display, bool touchable);

    MainView& getMainView();
    WindowView& getWindowView();
    TransitionView& getTransitionView();

    using Display = std::shared_ptr<platform::DisplayObject>;

    void addToMainView(const Display& display);
    /// Directly below the window layer, above which only the transition layer lies then.
    void addBelowWindowView(const Display& display);
    void addToWindowView(const Display& display);
    void addToTransitionView(const Display& display);

    /// While the application is paused, removals wait until it goes on.
    void removeFromMainView(const Display& display, bool dispose = false);
    void removeFromTransitionView(const Display& display, bool dispose = false);

    /// What lies on the main view, topmost first.
    std::vector<Display> getMainDisplayList();
    /// The topmost child of the main view that is of the class, or null.
    template <class View>
    std::shared_ptr<View> findView() {
        return mainContainer().find<View>();
    }

    /// Every touch anywhere on the main view.
    template <class Owner, class Class, class... Args>
    void addTouchListener(const platform::Lifetime& life, Owner* owner,
                          void (Class::*method)(Args...)) {
        mainContainer().events().listen(platform::TOUCH, life, owner, method);
    }

    // These complete the interface; nobody calls them at present.
    void removeFromWindowView(const Display& display, bool dispose = false);
    bool mainViewContains(const platform::DisplayObject& display);
    bool windowViewContains(const platform::DisplayObject& display);
    platform::Point globalToMainView(platform::Point point);
    template <class Owner, class Class, class... Args>
    void removeTouchListener(Owner* owner, void (Class::*method)(Args...)) {
        mainContainer().events().unlisten(platform::TOUCH, owner, method);
    }
    template <class Owner, class Class, class... Args>
    void addTapListener(const platform::Lifetime& life, Owner* owner,
                        void (Class::*method)(Args...)) {
        mainContainer().events().listen(TAP, life, owner, method);
    }
    template <class Owner, class Class, class... Args>
    void removeTapListener(Owner* owner, void (Class::*method)(Args...)) {
        mainContainer().events().unlisten(TAP, owner, method);
    }

private:
    platform::Container& mainContainer();
    void removeFrom(platform::Container& layer, const Display& display, bool dispose);
    void add(platform::Container& layer, const Display& display);
    void follow(const Display& display, bool free);
    void unsettle(const platform::DisplayObject* display);

    Inject<Injector> injector_;
    Inject<AppPauseState> pauseState_;
    std::shared_ptr<ScreenLockTracker> tracker_;
    std::vector<std::weak_ptr<platform::DisplayObject>> settled_;
};

}  // namespace quill
