#pragma once

#include "core/game/gameplay/map/Tile.h"
#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/injector/Inject.h"

namespace client {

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

}  // namespace client
