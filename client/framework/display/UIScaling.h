#pragma once

#include "base/FastEventBus.h"
#include "base/Inject.h"
#include "platform/data/Geometry.h"

namespace quill {

namespace UIEvent {
/// Screens lay themselves out again.
inline constexpr Event<> SCALED{"UIEvent.SCALED"};
}  // namespace UIEvent

/// How large the design of 1136 by 640 points is drawn, and where on the stage it lies.
class UIScaling {
public:
    double scaleX() const { return scaleX_; }  // pixels per design point
    double scaleY() const { return scaleY_; }
    const platform::Rectangle& screen() const { return screen_; }
    void setScale(double scaleX, double scaleY, const platform::Rectangle& screen);

    platform::Point nativeResolution{1136, 640};

private:
    Inject<FastEventBus> fastBus_;
    double scaleX_ = 1;
    double scaleY_ = 1;
    platform::Rectangle screen_{0, 0, 1136, 640};
};

}  // namespace quill
