#pragma once

#include "platform/data/Geometry.h"

namespace platform {
class DisplayObject;
}

namespace quill {

/// The points of the screen to which views hold on. The screen is 1136 design units wide and 640 to
/// 852 high, so what docks to its edges moves apart on high ones.
enum class Dock {
    UPPER_LEFT,
    UPPER_CENTER,
    UPPER_RIGHT,
    CENTER_LEFT,
    CENTER,
    CENTER_RIGHT,
    BOTTOM_LEFT,
    BOTTOM_CENTER,
    BOTTOM_RIGHT,
};

/// Where that point lies in a rectangle of this size.
platform::Point dockPoint(Dock dock, double width, double height);

/// The way there from the middle: -1, 0 or 1 to the right, and down.
platform::Point wayTo(Dock dock);

/// The object's own point of that name comes to its (x, y).
void setDockPivot(platform::DisplayObject& object, Dock dock);
/// The same, but the object stays where it is and (x, y) moves.
void keepPlace(platform::DisplayObject& object, Dock dock);
/// Lays the object over the whole area.
void cover(platform::DisplayObject& object, const platform::Rectangle& area);

}  // namespace quill
