#include "client/framework/input/TapEvents.h"

#include <algorithm>

#include "client/framework/display/UIScaling.h"
#include "platform/data/Numbers.h"
#include "platform/display/Container.h"
#include "platform/display/Display.h"
#include "platform/display/Touch.h"
#include "platform/tween/Clock.h"

namespace quill {

INJECTABLE(TapEvents)

namespace {

// From the touched object up to the root, kept alive: a tap may remove any of them. What lies
// inside of something that takes no touches (as all screens while they are locked) takes none
// either.
std::vector<std::shared_ptr<platform::DisplayObject>> tappedFrom(
    std::shared_ptr<platform::DisplayObject> object) {
    std::vector<std::shared_ptr<platform::DisplayObject>> path;
    while (object) {
        if (!object->touchable() || !object->visible())
            path.clear();
        else if (object->hasListener(TAP))
            path.push_back(object);
        auto* parent = object->parent();
        object = parent ? parent->shared_from_this() : nullptr;
    }
    return path;
}

}  // namespace

void TapStart::move(platform::Point place, double squaredLeeway) {
    if (!place_) return;
    const double x = place.x - place_->x;
    const double y = place.y - place_->y;
    if (x * x + y * y >= squaredLeeway) place_.reset();
}

void TapEvents::init() {
    if (started_) return;
    started_ = true;
    display_->stage()->events().listen(platform::TOUCH, life_, this, &TapEvents::onTouch);
}

void TapEvents::onTouch(const platform::TouchEvent& event) {
    for (const platform::Touch& touch : event.touches) {
        switch (touch.phase) {
            case platform::TouchPhase::BEGAN:
                begin(touch);
                break;
            case platform::TouchPhase::MOVED:
                move(touch);
                break;
            case platform::TouchPhase::ENDED:
                end(touch);
                break;
            default:
                break;
        }
    }
}

double TapEvents::leeway() const { return LEEWAY * scaler_->scaleX() * LEEWAY * scaler_->scaleY(); }

void TapEvents::begin(const platform::Touch& touch) {
    candidates_.clear();
    start_ = {};
    for (const auto& object : tappedFrom(touch.target)) candidates_.push_back(object);
    beginTime_ = clock_->elapsed();
    start_.begin(touch.stage);
}

void TapEvents::move(const platform::Touch& touch) { start_.move(touch.stage, leeway()); }

void TapEvents::end(const platform::Touch& touch) {
    if (!start_.stands() || clock_->elapsed() - beginTime_ > MAX_TIME) return;
    const auto candidates = candidates_;
    const auto isCandidate = [&](const std::shared_ptr<platform::DisplayObject>& object) {
        return std::any_of(candidates.begin(), candidates.end(),
                           [&](const auto& candidate) { return candidate.lock() == object; });
    };
    for (const auto& object : tappedFrom(touch.target)) {
        if (isCandidate(object)) object->tell(TAP);
    }
}

TapListener::TapListener(std::shared_ptr<platform::DisplayObject> target, const UIScaling& scaler,
                         Callback callback)
    : target_(std::move(target)),
      callback_(std::move(callback)),
      leeway_(platform::toInt32(TapEvents::LEEWAY * TapEvents::LEEWAY * scaler.scaleX() *
                                scaler.scaleY())) {
    target_->events().listen(platform::TOUCH, life_, this, &TapListener::onTouch);
}

void TapListener::onTouch(const platform::TouchEvent& event) {
    for (const platform::Touch& touch : event.touches) {
        if (touch.phase == platform::TouchPhase::BEGAN) {
            start_.begin(touch.stage);
        } else if (touch.phase == platform::TouchPhase::MOVED) {
            start_.move(touch.stage, leeway_);
        } else if (touch.phase == platform::TouchPhase::ENDED && start_.stands()) {
            callback_(touch);
        }
    }
}

}  // namespace quill
