#pragma once

#include "base/Inject.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class MapObjectIndex;
class StealthDisplayStrategy;

/// Whom the player sees on a tile: where an enemy hides, the tile looks empty.
class GameClickInterpreter {
public:
    Piece instanceFromTilePt(Tile tile) const;

private:
    Inject<MapObjectIndex> index_;
    Inject<StealthDisplayStrategy> stealth_;
};

}  // namespace quill
