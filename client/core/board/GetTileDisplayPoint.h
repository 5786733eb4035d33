#pragma once

#include "base/Inject.h"
#include "platform/data/Geometry.h"
#include "rules/state/map/Tile.h"

namespace quill {

class FlipPlayerPositionStrategy;
class PerspectiveScale;

/// Where a tile of the match lies on the board that the player sees, which is mirrored for player
/// 2. Points are those of the board; WorldDisplay::getScreenPoint() leads on to the screen.
class GetTileDisplayPoint {
public:
    /// Where a piece on the tile stands.
    platform::Point getTilePoint(Tile tile) const;
    /// The middle of the tile.
    platform::Point getTileRealPoint(Tile tile) const;
    /// The tile as it is drawn; of a drawn one, that of the match.
    Tile flipTile(Tile tile) const;

private:
    Inject<FlipPlayerPositionStrategy> flip_;
    Inject<PerspectiveScale> perspective_;
};

}  // namespace quill
