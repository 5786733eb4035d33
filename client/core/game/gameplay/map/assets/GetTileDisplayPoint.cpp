/*
 * Finds the display point of a tile, mirrored first when the flip strategy says so. Both getters
 * go through flipTile, so they agree on the side.
 */
#include "core/game/gameplay/map/assets/GetTileDisplayPoint.h"

#include "core/game/gameplay/player/FlipPlayerPositionStrategy.h"
#include "worldDisplay/PerspectiveScale.h"

namespace client {

INJECTABLE(GetTileDisplayPoint)

namespace {

constexpr std::int32_t BOTH_ENDS = 12 + 20;

platform::Point pointOf(Tile tile) {
    return {static_cast<double>(tile.x), static_cast<double>(tile.y)};
}

}  // namespace

// Mirrors x only: 12 becomes 20, 14 becomes 18 and 16 stays. Flipping twice gives the first tile
// back.
Tile GetTileDisplayPoint::flipTile(Tile tile) const {
    if (flip_->doFlip()) tile.x = BOTH_ENDS - tile.x;
    return tile;
}

platform::Point GetTileDisplayPoint::getTilePoint(Tile tile) const {
    return perspective_->getUnitTileCenter(pointOf(flipTile(tile)));
}

platform::Point GetTileDisplayPoint::getTileRealPoint(Tile tile) const {
    return perspective_->getRealTileCenter(pointOf(flipTile(tile)));
}

}  // namespace client
