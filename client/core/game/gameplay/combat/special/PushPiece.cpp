/*
 * Moves a piece through the rules first, tile by tile, and then announces the move and lets the
 * figure slide to where it ended.
 */
#include "core/game/gameplay/combat/special/PushPiece.h"

#include "core/game/gameplay/actions/movement/UnitMovement.h"
#include "core/game/gameplay/actions/movement/ValidPositionStrategy.h"
#include "core/game/gameplay/combat/special/AttackLine.h"
#include "core/game/gameplay/map_objects/CombatObjectEvent.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"

namespace client {

INJECTABLE(PushPiece)

void PushPiece::execute(const Piece& piece, Tile step, std::int32_t tiles) {
    TileList path;
    for (std::int32_t i = 1; i <= tiles; ++i) {
        // The piece hasn't moved yet, so each distance counts from its starting tile.
        path.push_back(AttackLine::along(piece->tile(), step, i));
    }
    along(piece, path);
}

void PushPiece::along(const Piece& piece, const TileList& path, Done arrived) {
    const Tile from = piece->tile();
    for (const Tile tile : path) {
        // The first invalid tile ends the push: with the second of three blocked, the piece moves
        // one tile and doesn't jump the gap.
        if (!positions_->isValid(tile.x, tile.y, piece->owner())) break;
        piece->resetPosition(tile.x, tile.y);
    }
    // The next piece may come to the tile that this one has left.
    send(CombatObjectEvent::POSITION_UPDATED, {piece, from});
    // This runs even if no step was possible, so arrived is still handed on.
    movement_->slide(piece, piece->tile(), std::move(arrived));
}

}  // namespace client
