#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "base/Inject.h"
#include "platform/data/Geometry.h"
#include "platform/events/Lifetime.h"

namespace platform {
class Clock;
class Display;
class DisplayObject;
class NativeStage;
struct Pointer;
}  // namespace platform

namespace quill {

class UIScaling;

/// Keeps the second half of a double click from whatever has come up since the first one: it was
/// meant for what that has hit, or for the next one of the same group, as on a pile of cards.
class DoubleClicks {
public:
    void postConstruct();
    /// All that one sees is new. Nobody can have aimed at it yet, however slowly they click.
    void changeScreen();
    /// Whether the last press was the second half, on the same as the first, and has stayed there.
    bool isSecondHalf() const { return isSecondHalf_; }

private:
    using Object = std::weak_ptr<platform::DisplayObject>;

    void onPress(platform::Pointer& pointer);
    void onMove(const platform::Pointer& pointer);
    void remember(platform::Point place, const std::shared_ptr<platform::DisplayObject>& hearer);
    bool isNear(platform::Point place) const;
    bool isSoonAfter(platform::Point place) const;
    bool mayMean(const platform::DisplayObject& hearer) const;

    Inject<UIScaling> scaling_;
    Inject<platform::Clock> clock_;
    Inject<platform::Display> display_;
    Inject<platform::NativeStage> stage_;
    platform::Lifetime life_;
    std::optional<platform::Point> place_;  // of the first half; none before the first press
    std::int32_t begunAt_ = 0;              // milliseconds; the first half
    std::int32_t pressedAt_ = 0;            // the last press
    std::int32_t until_ = 0;                // when the second one can come at the latest
    Object hearer_;                         // who has heard of the first one
    Object group_;                          // what holds them
    std::vector<Object> all_;               // the groups that one could hit then
    bool isSecondHalf_ = false;
};

}  // namespace quill
