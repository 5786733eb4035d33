#include "core/game/gameplay/combat/FacingUpdate.h"

#include "core/game/gameplay/map_objects/BoardDisplay.h"
#include "core/game/gameplay/map_objects/FlipInstanceStrategy.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"

namespace client {

INJECTABLE(FacingUpdate)

void FacingUpdate::update(const Piece& piece, std::int32_t facing) const {
    if (piece->isBuilding()) return;
    piece->setFacing(facing);
    const double scale = display_->getObjectScale(piece);
    display_->setScale(piece->id(), (flip_->doFlip(piece) ? -facing : facing) * scale, scale);
}

}  // namespace client
