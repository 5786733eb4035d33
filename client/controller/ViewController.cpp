#include "client/controller/ViewController.h"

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
    return tracker && tracker == tracker_.get();
}

bool ViewController::isLocked() const { return tracker_ && tracker_->isLocked(); }

void ViewController::resetLocks() {
    if (tracker_) tracker_->dispose();
    tracker_ = std::make_shared<ScreenLockTracker>(*this);
    updateLocks();
}

void ViewController::updateLocks() {
    const bool free = !isLocked();
    auto& windows = getWindowView();
    auto& transition = getTransitionView();
    for (const auto& child : getMainView().children()) {
        if (child.get() != &windows && child.get() != &transition) child->setTouchable(free);
    }
    for (const auto& child : transition.children()) child->setTouchable(free);
    windows.setTouchable(free);
}

MainView& ViewController::getMainView() { return injector_->get<MainView>(); }
WindowView& ViewController::getWindowView() { return injector_->get<WindowView>(); }
TransitionView& ViewController::getTransitionView() { return injector_->get<TransitionView>(); }
platform::Container& ViewController::mainContainer() { return getMainView(); }

void ViewController::addToMainView(const Display& display) {
    getMainView().addChild(display);
    if (display.get() != &getTransitionView() && display->touchable()) {
        display->setTouchable(!isLocked());
    }
}

void ViewController::addBelowWindowView(const Display& display) {
    addToMainView(display);
    auto& main = getMainView();
    auto& windows = getWindowView();
    if (windows.parent() == &main) main.setIndex(windows, main.count() - 1);
}

void ViewController::addToWindowView(const Display& display) { getWindowView().addChild(display); }

void ViewController::addToTransitionView(const Display& display) {
    getTransitionView().addChild(display);
    if (display->touchable()) display->setTouchable(!isLocked());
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
    const auto remove = [&layer, display, dispose] {
        if (display->parent() == &layer) {
            layer.removeChild(*display, dispose);
        } else if (dispose) {
            display->removeFromParent();
            display->dispose();
        }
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
