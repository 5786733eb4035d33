/*
 * Watches touches on the shelf and turns a sideways pull into a parcel that follows the finger. On
 * release beyond the shelf it tells DROPPED, and a listener may take the parcel during that call;
 * one that nobody took glides home.
 */
#include "client/views/packs/PackCarrier.h"

#include <cmath>

#include "client/views/packs/DrawPack.h"
#include "platform/display/Touch.h"

namespace quill {

INJECTABLE(PackCarrier)

namespace {

using platform::Point;

constexpr double PULL = 35;        // off the shelf; up and down the finger moves the shelf
constexpr double SHELF_END = 277;  // the book begins here
constexpr double WAY_BACK = 0.2;   // seconds

}  // namespace

void PackCarrier::postConstruct() {
    // It lies over the shelf and would otherwise catch the touches meant for it.
    setTouchable(false);
    shelf_->events().listen(platform::TOUCH, life(), this, &PackCarrier::onTouch);
}

void PackCarrier::onTouch(const platform::TouchEvent& event) {
    const auto* touch = event.on(*shelf_);
    if (!touch) return;
    if (touch->phase == platform::TouchPhase::BEGAN) {
        packs_ = shelf_->find(*touch->target);
        // The start of the finger for now; once a parcel is lifted, carry puts its home on the
        // shelf here.
        from_ = stageToLocal(touch->stage);
    } else if (touch->phase == platform::TouchPhase::MOVED && packs_) {
        carry(*touch);
    } else if (touch->phase == platform::TouchPhase::ENDED) {
        if (parcel_) drop();
        packs_ = nullptr;
    }
}

void PackCarrier::carry(const platform::Touch& touch) {
    const Point finger = stageToLocal(touch.stage);
    if (!parcel_) {
        const double pull = finger.x - from_.x;
        // A pull of 40 with 50 up or down still scrolls, while 40 with 30 lifts the parcel.
        if (pull < PULL || pull < std::abs(finger.y - from_.y)) return;
        shelf_->list()->letGo();
        parcel_ = shelf_->copyParcel(packs_);
        from_ = stageToLocal({parcel_->x(), parcel_->y()});
        add(parcel_);
    }
    parcel_->moveTo(finger.x, finger.y);
}

void PackCarrier::drop() {
    // Who goes elsewhere in the middle leaves the screen at its top.
    if (parcel_->x() > SHELF_END && parcel_->y() > 0) tell(DROPPED, packs_);
    if (parcel_) bringBack();
}

void PackCarrier::bringBack() {
    // Taking it frees parcel_, so the next pack can be carried while this one is still gliding.
    const auto parcel = takeParcel();
    tweener_->to(parcel, WAY_BACK, {{platform::X, from_.x}, {platform::Y, from_.y}},
                 {.onComplete = life().guard([parcel] { parcel->removeFromParent(true); })});
}

}  // namespace quill
