#pragma once

#include <memory>
#include <vector>

#include "platform/data/Geometry.h"
#include "platform/events/Event.h"

namespace platform {

class DisplayObject;

enum class TouchPhase { BEGAN, MOVED, STATIONARY, ENDED, HOVER };

/// A finger on the display, or the mouse above it. From BEGAN to ENDED it belongs to the object
/// that lay under it when it began.
struct Touch {
    int id = 0;
    Point stage;
    TouchPhase phase = TouchPhase::HOVER;
    std::shared_ptr<DisplayObject> target;
    double time = 0;  // seconds since the display was started
};

/// Told to the touched object and then to each of its parents, up to the stage. When the pointer
/// leaves an object, that object hears one last event in which no touch lies on it.
struct TouchEvent {
    std::vector<Touch> touches;

    /// The first touch that lies on the object or inside it, or null.
    const Touch* on(const DisplayObject& object) const;
    const Touch* on(const DisplayObject& object, TouchPhase phase) const;
};

inline constexpr Event<TouchEvent> TOUCH{"touch"};

}  // namespace platform
