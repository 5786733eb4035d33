/*
 * Moves a piece tile by tile until one isn't valid, announces the new position and lets the figure
 * slide after it.
 */
#include "rules/play/specials/PushPiece.h"

#include "rules/play/movement/UnitMovement.h"
#include "rules/play/specials/AttackLine.h"
#include "rules/play/targets/ValidPositionStrategy.h"
#include "rules/state/pieces/CombatObjectEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(PushPiece)

void PushPiece::execute(const Piece& piece, Tile step, std::int32_t tiles) {
    TileList path;
    for (std::int32_t i = 1; i <= tiles; ++i) {
        // Counted from the starting tile, before anything moves: (2, 3) with step (1, 0) and 2
        // tiles gives (3, 3) and (4, 3).
        path.push_back(AttackLine::along(piece->tile(), step, i));
    }
    along(piece, path);
}

void PushPiece::along(const Piece& piece, const TileList& path, Done arrived) {
    // Kept because the loop overwrites the piece's position, and listeners need the old tile.
    const Tile from = piece->tile();
    for (const Tile tile : path) {
        // The first blocked tile ends the push; the piece doesn't jump over it.
        if (!positions_->isValid(tile.x, tile.y, piece->owner())) break;
        piece->resetPosition(tile.x, tile.y);
    }
    // The next piece may come to the tile that this one has left.
    send(CombatObjectEvent::POSITION_UPDATED, {piece, from});
    // Called even when the piece hasn't moved, so that arrived isn't lost.
    movement_->slide(piece, piece->tile(), std::move(arrived));
}

}  // namespace quill
