#include "core/game/gameplay/combat/special/PushPiece.h"

#include "core/game/gameplay/actions/movement/UnitMovement.h"
#include "core/game/gameplay/actions/movement/ValidPositionStrategy.h"
#include "core/game/gameplay/combat/special/AttackLine.h"
#include "core/game/gameplay/map_objects/CombatObjectEvent.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"

namespace client {

INJECTABLE(PushPiece)

void PushPiece::execute(const Piece& piece, Tile step, std::int32_t tiles) {
    const Tile from = piece->tile();
    for (std::int32_t i = 1; i <= tiles; ++i) {
        const Tile next = AttackLine::along(from, step, i);
        if (!positions_->isValid(next.x, next.y, piece->owner())) break;
        piece->resetPosition(next.x, next.y);
    }
    // The next piece may come to the tile that this one has left.
    send(CombatObjectEvent::POSITION_UPDATED, {piece, from});
    movement_->slide(piece, piece->tile());
}

}  // namespace client
