#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "base/Inject.h"
#include "platform/data/Geometry.h"
#include "platform/events/Event.h"
#include "platform/events/Lifetime.h"

namespace platform {
class Clock;
class Display;
class DisplayObject;
struct Touch;
struct TouchEvent;
}  // namespace platform

namespace quill {

class UIScaling;

/// A short touch that doesn't travel, told to every display object under it that listens.
inline constexpr platform::Event<> TAP{"tap_event"};

/// Where a finger came down; none once it has travelled too far for a tap.
class TapStart {
public:
    void begin(platform::Point place) { place_ = place; }
    void move(platform::Point place, double squaredLeeway);
    bool stands() const { return place_.has_value(); }
    const std::optional<platform::Point>& place() const { return place_; }

private:
    std::optional<platform::Point> place_;
};

/// Finds the taps among the touches: short ones that don't travel. Every object under the finger
/// that listened when the touch began, and still does, is told, the innermost first.
class TapEvents {
public:
    static constexpr double LEEWAY = 30;           // design points
    static constexpr std::int32_t MAX_TIME = 500;  // milliseconds

    /// Begins to watch the display's stage; once is enough.
    void init();
    /// How far a tap may travel: the square of pixels.
    double leeway() const;

private:
    void onTouch(const platform::TouchEvent& event);
    void begin(const platform::Touch& touch);
    void move(const platform::Touch& touch);
    void end(const platform::Touch& touch);

    Inject<UIScaling> scaler_;
    Inject<platform::Clock> clock_;
    Inject<platform::Display> display_;
    platform::Lifetime life_;
    bool started_ = false;
    // One record for all fingers: the last touch that began.
    std::vector<std::weak_ptr<platform::DisplayObject>> candidates_;
    std::int32_t beginTime_ = 0;
    TapStart start_;
};

/// Finds the taps on one object, without a limit of time. Nothing in this build needs it.
class TapListener {
public:
    using Callback = std::function<void(const platform::Touch&)>;

    TapListener(std::shared_ptr<platform::DisplayObject> target, const UIScaling& scaler,
                Callback callback);
    void dispose() { life_.renew(); }

private:
    void onTouch(const platform::TouchEvent& event);

    std::shared_ptr<platform::DisplayObject> target_;
    Callback callback_;
    std::int32_t leeway_;
    TapStart start_;
    platform::Lifetime life_;
};

}  // namespace quill
