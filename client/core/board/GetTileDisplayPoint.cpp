#include "client/core/board/GetTileDisplayPoint.h"

#include "client/core/board/FlipPlayerPositionStrategy.h"
#include "client/core/board/PerspectiveScale.h"

namespace quill {

INJECTABLE(GetTileDisplayPoint)

namespace {

constexpr std::int32_t BOTH_ENDS = 12 + 20;

platform::Point pointOf(Tile tile) {
    return {static_cast<double>(tile.x), static_cast<double>(tile.y)};
}

}  // namespace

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

}  // namespace quill
