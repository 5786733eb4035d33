/*
 * Derives the board's rectangle and centre from the fixed size of BooleanMap2D, once a map is
 * known.
 */
#include "rules/state/match/MapDimensionsStrategy.h"

#include "rules/state/map/BooleanMap2D.h"
#include "rules/state/match/MapsModel.h"

namespace quill {

INJECTABLE(MapDimensionsStrategy)

platform::Rectangle MapDimensionsStrategy::getGridDimensions() const {
    if (!maps_->current()) return {};
    return {BooleanMap2D::offsetX, BooleanMap2D::offsetY, BooleanMap2D::width,
            BooleanMap2D::height};
}

platform::Point MapDimensionsStrategy::getMapCenter() const {
    const platform::Rectangle grid = getGridDimensions();
    // Half of 9 by 5 added to the corner 12,10 falls within tile 16,12, the middle one.
    return {grid.x + grid.width / 2, grid.y + grid.height / 2};
}

Tile MapDimensionsStrategy::getCenterTile() const { return tileOf(getMapCenter()); }

}  // namespace quill
