/*
 * Stores the new facing of a unit and then turns its figure; the piece must not be null.
 */
#include "core/game/gameplay/combat/FacingUpdate.h"

#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/gameplay/show/FigureMotion.h"

namespace client {

INJECTABLE(FacingUpdate)

void FacingUpdate::update(const Piece& piece, std::int32_t facing) const {
    if (piece->isBuilding()) return;
    // Set before turn(), which is given the piece but not the facing.
    piece->setFacing(facing);
    figures_->turn(piece);
}

}  // namespace client
