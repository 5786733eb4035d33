#include "rules/play/show/FacingUpdate.h"

#include "rules/play/show/FigureMotion.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(FacingUpdate)

void FacingUpdate::update(const Piece& piece, std::int32_t facing) const {
    if (piece->isBuilding()) return;
    piece->setFacing(facing);
    figures_->turn(piece);
}

}  // namespace quill
