#include "client/core/looks/ObjectFacingStrategy.h"

#include "client/core/looks/BuildingFacingStrategy.h"
#include "client/core/looks/FlipInstanceStrategy.h"
#include "rules/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(ObjectFacingStrategy)

std::int32_t ObjectFacingStrategy::get(const Piece& piece) const {
    if (piece->isBuilding()) return buildings_->get(piece);
    return flip_->doFlip(piece) ? -piece->facing() : piece->facing();
}

}  // namespace quill
