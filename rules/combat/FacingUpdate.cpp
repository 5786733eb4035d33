/*
 * Stores a piece's new facing, then has its figure turn; buildings are left as they are.
 */
#include "rules/combat/FacingUpdate.h"

#include "rules/pieces/ICombatObjectInstance.h"
#include "rules/show/FigureMotion.h"

namespace quill {

INJECTABLE(FacingUpdate)

void FacingUpdate::update(const Piece& piece, std::int32_t facing) const {
    if (piece->isBuilding()) return;
    piece->setFacing(facing);
    figures_->turn(piece);
}

}  // namespace quill
