/*
 * Manages the layers of the main view and the one lock tracker that decides which displays take
 * touches. A display gets the present lock state when it is added, and updateLocks() brings those
 * already there up to date, except settled ones. Removal runs at once or after a pause, and
 * switches touches on again so that the display can be used elsewhere.
 */
#include "client/controller/ViewController.h"

#include <algorithm>

#include "base/Injector.h"
#include "client/controller/Layers.h"
#include "client/controller/ScreenLockTracker.h"
#include "client/framework/app/AppPauseState.h"

namespace quill {

INJECTABLE(ViewController)

ViewController::ViewController() = default;
ViewController::~ViewController() = default;

std::shared_ptr<ScreenLockTracker> ViewController::getScreenLockObject() {
    if (!tracker_) tracker_ = std::make_shared<ScreenLockTracker>(*this);
    return tracker_;
}

bool ViewController::isActiveLocker(const ScreenLockTracker* tracker) const {
    // Null is refused first, since before the first lock tracker_ is null too and would match.
    return tracker && tracker == tracker_.get();
}

bool ViewController::isLocked() const { return tracker_ && tracker_->isLocked(); }

bool ViewController::isWaitedFor() const { return tracker_ && tracker_->isWaitedFor(); }

void ViewController::resetLocks() {
    if (tracker_) tracker_->dispose();
    // Whoever still holds the old tracker now fails isActiveLocker(), as the pointers differ.
    tracker_ = std::make_shared<ScreenLockTracker>(*this);
    updateLocks();
}

void ViewController::updateLocks() {
    const bool free = !isLocked();
    auto& windows = getWindowView();
    auto& transition = getTransitionView();
    for (const auto& child : getMainView().children()) {
        // Both layers are children of the main view themselves. The window layer is switched as a
        // whole below, the transition layer child by child, so that a settled child there can
        // differ from the rest.
        if (child.get() != &windows && child.get() != &transition) follow(child, free);
    }
    for (const auto& child : transition.children()) follow(child, free);
    windows.setTouchable(free);
}

void ViewController::follow(const Display& display, bool free) {
    const auto isIt = [&](const auto& settled) { return settled.lock() == display; };
    if (std::ranges::none_of(settled_, isIt)) display->setTouchable(free);
}

void ViewController::settleTouches(const Display& display, bool touchable) {
    // Dropping an older entry first keeps one per display, so the latest setting holds.
    unsettle(display.get());
    settled_.push_back(display);
    display->setTouchable(touchable);
}

void ViewController::unsettle(const platform::DisplayObject* display) {
    std::erase_if(settled_, [display](const auto& settled) {
        const Display one = settled.lock();
        // Entries whose display is gone are swept out on the way.
        return !one || one.get() == display;
    });
}

MainView& ViewController::getMainView() { return injector_->get<MainView>(); }
WindowView& ViewController::getWindowView() { return injector_->get<WindowView>(); }
TransitionView& ViewController::getTransitionView() { return injector_->get<TransitionView>(); }
// The header only declares MainView, so its templates reach it through this as a plain container.
platform::Container& ViewController::mainContainer() { return getMainView(); }

void ViewController::add(platform::Container& layer, const Display& display) {
    // Adding ends an earlier settlement, so settleTouches() must be called after it.
    unsettle(display.get());
    layer.addChild(display);
    // A display that comes with touches off keeps them off here, even without a lock, until
    // updateLocks() next reaches it.
    if (display.get() != &getTransitionView() && display->touchable()) {
        display->setTouchable(!isLocked());
    }
}

void ViewController::addToMainView(const Display& display) { add(getMainView(), display); }

void ViewController::addBelowWindowView(const Display& display) {
    addToMainView(display);
    auto& main = getMainView();
    // Something else may have lain above them. What covers a change or a wait stays on top.
    main.setIndex(getWindowView(), main.count() - 1);
    main.setIndex(getTransitionView(), main.count() - 1);
}

void ViewController::addToWindowView(const Display& display) { getWindowView().addChild(display); }

void ViewController::addToTransitionView(const Display& display) {
    add(getTransitionView(), display);
}

void ViewController::removeFromMainView(const Display& display, bool dispose) {
    removeFrom(getMainView(), display, dispose);
}
void ViewController::removeFromWindowView(const Display& display, bool dispose) {
    removeFrom(getWindowView(), display, dispose);
}
void ViewController::removeFromTransitionView(const Display& display, bool dispose) {
    removeFrom(getTransitionView(), display, dispose);
}

void ViewController::removeFrom(platform::Container& layer, const Display& display, bool dispose) {
    // The copied pointer keeps the display alive until a postponed removal runs; the layer is only
    // referred to and must outlive it.
    const auto remove = [this, &layer, display, dispose] {
        // The display may have moved by then. Without dispose it stays with its new parent,
        // otherwise it is taken from there as well.
        if (display->parent() == &layer) {
            layer.removeChild(*display, dispose);
        } else if (dispose) {
            display->removeFromParent();
            display->dispose();
        }
        unsettle(display.get());
        // It must not carry the lock's "off" into its next place.
        display->setTouchable(true);
    };
    if (pauseState_->haltAssetLoading()) {
        pauseState_->unpauseCallback(remove);
    } else {
        remove();
    }
}

std::vector<ViewController::Display> ViewController::getMainDisplayList() {
    const auto& children = getMainView().children();
    // Children are stored from the bottom up, hence the reversed copy.
    return {children.rbegin(), children.rend()};
}

bool ViewController::mainViewContains(const platform::DisplayObject& display) {
    return getMainView().contains(&display);
}
bool ViewController::windowViewContains(const platform::DisplayObject& display) {
    return getWindowView().contains(&display);
}

platform::Point ViewController::globalToMainView(platform::Point point) {
    return getMainView().stageToLocal(point);
}

}  // namespace quill
