/*
 * Picks the facing of a piece: buildings by their owner's side, others by their own facing,
 * negated when the picture is mirrored.
 */
#include "core/game/gameplay/map_objects/assets/ObjectFacingStrategy.h"

#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/gameplay/map_objects/assets/BuildingFacingStrategy.h"
#include "core/game/gameplay/map_objects/assets/FlipInstanceStrategy.h"

namespace client {

INJECTABLE(ObjectFacingStrategy)

std::int32_t ObjectFacingStrategy::get(const Piece& piece) const {
    // Leaves before the flip below, as BuildingFacingStrategy has already reckoned with the
    // flipped board.
    if (piece->isBuilding()) return buildings_->get(piece);
    return flip_->doFlip(piece) ? -piece->facing() : piece->facing();
}

}  // namespace client
