#include "platform/display/TouchInput.h"

#include "platform/app/NativeStage.h"
#include "platform/display/Container.h"

namespace platform {
namespace {

// After everybody else who listens to the window.
constexpr int LAST = -1000;

std::vector<std::shared_ptr<DisplayObject>> pathOf(DisplayObject* object) {
    std::vector<std::shared_ptr<DisplayObject>> path;
    for (; object; object = object->parent()) path.push_back(object->shared_from_this());
    return path;
}

}  // namespace

TouchInput::TouchInput(NativeStage& native, Find find, bool hovers)
    : find_(std::move(find)), hovers_(hovers) {
    native.listen(StageEvent::POINTER_DOWN, life_, this, &TouchInput::down, LAST);
    native.listen(StageEvent::POINTER_MOVED, life_, this, &TouchInput::moved, LAST);
    native.listen(StageEvent::POINTER_UP, life_, this, &TouchInput::up, LAST);
}

void TouchInput::setEnabled(bool enabled) {
    enabled_ = enabled;
    if (!enabled) takeBack();
}

void TouchInput::frame(double seconds, bool changed) {
    time_ += seconds;
    if (!hovers_ || !seen_ || !enabled_ || pressed_ || !changed) return;
    if (hovered_.lock() != find_(place_)) hover();
}

void TouchInput::down(const Pointer& pointer) {
    if (!enabled_ || pointer.defaultPrevented) return;
    if (pressed_) up(pointer);
    place_ = {pointer.x, pointer.y};
    seen_ = true;
    if (hovers_ && hovered_.lock() != find_(place_)) hover();
    pressed_ = true;
    target_ = find_(place_);
    path_ = pathOf(target_.get());
    tell(TouchPhase::BEGAN);
}

void TouchInput::moved(const Pointer& pointer) {
    if (!enabled_) return;
    place_ = {pointer.x, pointer.y};
    seen_ = true;
    if (pressed_) {
        tell(TouchPhase::MOVED);
    } else if (hovers_) {
        hover();
    }
}

void TouchInput::up(const Pointer& pointer) {
    if (!pressed_) return;
    place_ = {pointer.x, pointer.y};
    pressed_ = false;
    tell(TouchPhase::ENDED);
    target_ = nullptr;
    path_.clear();
}

void TouchInput::tell(TouchPhase phase) {
    const TouchEvent event{{{0, place_, phase, target_, time_}}};
    // A target that left the display in the middle of the touch still hears how it ends, and so
    // does all that it lay in.
    const Path path = target_->isOnStage() ? pathOf(target_.get()) : path_;
    for (const auto& object : path) object->tell(TOUCH, event);
}

void TouchInput::hover() {
    const auto target = find_(place_);
    const TouchEvent event{{{0, place_, TouchPhase::HOVER, target, time_}}};
    const Path path = pathOf(target.get());
    const auto left = hovered_.lock();
    hovered_ = target;
    if (left && left != target) {
        for (const auto& object : pathOf(left.get())) {
            if (!event.on(*object)) object->tell(TOUCH, event);
        }
    }
    for (const auto& object : path) object->tell(TOUCH, event);
}

void TouchInput::takeBack() {
    if (!pressed_) return;
    pressed_ = false;
    const Path path = std::move(path_);
    path_.clear();
    target_ = nullptr;
    for (const auto& object : path) object->tell(TOUCH, TouchEvent{});
}

}  // namespace platform
