/*
 * Finds the piece on a tile, giving null both for an empty tile and for a hidden unit, so callers
 * can't tell them apart.
 */
#include "core/game/gameplay/control/GameClickInterpreter.h"

#include "core/game/gameplay/map/MapObjectIndex.h"
#include "core/game/gameplay/map_objects/StealthDisplayStrategy.h"

namespace client {

INJECTABLE(GameClickInterpreter)

Piece GameClickInterpreter::instanceFromTilePt(Tile tile) const {
    const Piece piece = index_->getOccupant(tile.x, tile.y);
    return piece && !stealth_->isHiddenUnit(piece) ? piece : nullptr;
}

}  // namespace client
