#pragma once

#include <string_view>

#include "base/Inject.h"
#include "platform/data/Geometry.h"
#include "rules/state/map/Tile.h"

namespace quill {

class MapsModel;

/// The size of the board, in tiles. All is 0 while the match's map is unknown.
class MapDimensionsStrategy {
public:
    platform::Rectangle getGridDimensions() const;
    platform::Point getMapCenter() const;
    Tile getCenterTile() const;

private:
    Inject<MapsModel> maps_;
};

}  // namespace quill
