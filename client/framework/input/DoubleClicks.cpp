#include "client/framework/input/DoubleClicks.h"

#include <algorithm>
#include <cmath>

#include "client/framework/display/UIScaling.h"
#include "client/framework/input/TapEvents.h"
#include "platform/app/NativeStage.h"
#include "platform/display/Container.h"
#include "platform/display/Display.h"
#include "platform/display/Touch.h"
#include "platform/tween/Clock.h"

namespace quill {

INJECTABLE(DoubleClicks)

namespace {

using platform::DisplayObject;

// Milliseconds.
constexpr std::int32_t SLOWEST = 600;  // from one press to the next
constexpr std::int32_t A_LOOK = 500;
constexpr std::int32_t A_GLANCE = 400;

bool hears(const DisplayObject& object) {
    return object.hasListener(TAP) || object.hasListener(platform::TOUCH);
}

/// The innermost one that hears of a touch there.
std::shared_ptr<DisplayObject> hearerOf(std::shared_ptr<DisplayObject> touched) {
    while (touched->parent() && !hears(*touched)) touched = touched->parent()->shared_from_this();
    return touched;
}

/// Adds what holds those who hear of touches, as far as one sees them.
void gather(const DisplayObject& object, std::vector<std::weak_ptr<DisplayObject>>& groups) {
    if (!object.visible()) return;
    if (hears(object) && object.parent()) groups.push_back(object.parent()->weak_from_this());
    const auto* container = dynamic_cast<const platform::Container*>(&object);
    if (!container) return;
    for (const auto& child : container->children()) gather(*child, groups);
}

/// Whether it can still be touched.
bool isThere(const DisplayObject& object) {
    return object.visible() && object.touchable() &&
           (!object.parent() || isThere(*object.parent()));
}

}  // namespace

void DoubleClicks::postConstruct() {
    stage_->listen(platform::StageEvent::POINTER_DOWN, life_, this, &DoubleClicks::onPress);
    stage_->listen(platform::StageEvent::POINTER_MOVED, life_, this, &DoubleClicks::onMove);
}

void DoubleClicks::changeScreen() { until_ = clock_->elapsed() + A_LOOK; }

void DoubleClicks::onPress(platform::Pointer& pointer) {
    const platform::Point place{pointer.x, pointer.y};
    isSecondHalf_ = false;
    // Whoever has kept it for themselves has gone by the second half.
    if (pointer.defaultPrevented) return remember(place, nullptr);
    const auto touched = display_->find(place);
    // Who hits nothing, as on a locked screen, means the next one.
    if (touched == display_->stage()) return;
    const auto hearer = hearerOf(touched);
    const bool isSoonAfter = this->isSoonAfter(place);
    // Whoever goes on clicking means something else by it.
    const bool isSameClick = clock_->elapsed() < begunAt_ + SLOWEST;
    isSecondHalf_ = isSoonAfter && isSameClick && hearer == hearer_.lock();
    if (isSoonAfter && !mayMean(*hearer)) {
        pointer.defaultPrevented = true;
        return;
    }
    remember(place, hearer);
}

/// Who draws something away means that, and no second click.
void DoubleClicks::onMove(const platform::Pointer& pointer) {
    if (!isNear({pointer.x, pointer.y})) isSecondHalf_ = false;
}

void DoubleClicks::remember(platform::Point place, const std::shared_ptr<DisplayObject>& hearer) {
    place_ = place;
    pressedAt_ = clock_->elapsed();
    until_ = pressedAt_ + SLOWEST;
    if (!isSecondHalf_) begunAt_ = pressedAt_;
    hearer_ = hearer;
    group_ = hearer && hearer->parent() ? hearer->parent()->weak_from_this() : hearer;
    all_.clear();
    gather(*display_->stage(), all_);
}

bool DoubleClicks::isNear(platform::Point place) const {
    if (!place_) return false;
    const double way = std::hypot(place.x - place_->x, place.y - place_->y);
    return way < TapEvents::LEEWAY * scaling_->scaleX();
}

bool DoubleClicks::isSoonAfter(platform::Point place) const {
    return clock_->elapsed() < until_ && isNear(place);
}

bool DoubleClicks::mayMean(const DisplayObject& hearer) const {
    const auto isIt = [&](const Object& group) { return group.lock().get() == hearer.parent(); };
    if (isIt(group_)) return true;
    const auto first = hearer_.lock();
    // With a window or a screen goes all that was meant.
    if (!first || !first->isOnStage()) return false;
    if (!isThere(*first)) {
        // Who has pressed a button means nothing beneath it. Who puts something away by a tap on
        // it, or beside it, may go on with what lies there, once they have seen that it has gone.
        const bool isButton = first->hasListener(TAP) && first->alpha() == 1;
        if (isButton || clock_->elapsed() < pressedAt_ + A_GLANCE) return false;
    }
    return std::ranges::any_of(all_, isIt);
}

}  // namespace quill
