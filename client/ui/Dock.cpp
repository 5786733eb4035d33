/*
 * Turns one of nine docking places into points, directions and pivots, counting them row by row
 * from the upper left.
 */
#include "client/ui/Dock.h"

#include "platform/display/DisplayObject.h"

namespace quill {

platform::Point dockPoint(Dock dock, double width, double height) {
    // The remainder is the column and the quotient the row: 5 gives column 2 and row 1, the middle
    // of the right side.
    const int place = static_cast<int>(dock);
    return {width * (place % 3) / 2, height * (place / 3) / 2};
}

platform::Point wayTo(Dock dock) {
    const platform::Point point = dockPoint(dock, 2, 2);
    return {point.x - 1, point.y - 1};
}

void setDockPivot(platform::DisplayObject& object, Dock dock) {
    const auto size = object.contentBounds();
    const auto point = dockPoint(dock, size.width, size.height);
    object.setPivot(size.x + point.x, size.y + point.y);
}

void keepPlace(platform::DisplayObject& object, Dock dock) {
    // Taken before the pivot changes, since it tells where the new pivot is seen now.
    const platform::Matrix before = object.toParent();
    setDockPivot(object, dock);
    const auto place = before.apply({object.pivotX(), object.pivotY()});
    object.moveTo(place.x, place.y);
}

void cover(platform::DisplayObject& object, const platform::Rectangle& area) {
    object.setWidth(area.width);
    object.setHeight(area.height);
    object.moveTo(area.x, area.y);
}

}  // namespace quill
