/*
 * Stores the facing in the unit before its figure turns, as the figure looks where its piece
 * looks.
 */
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

INJECTABLE(SetFacingFromAttack)

void SetFacingFromAttack::execute(const Piece& attacker, const Piece& target) const {
    // Facing is -1 toward smaller x and 1 toward larger: an attacker at x = 4 with its target at x
    // = 2 gets -1.
    std::int32_t facing = attacker->facing();
    if (attacker->x() > target->x()) facing = -1;
    if (attacker->x() < target->x()) facing = 1;
    facing_->update(attacker, facing);
}

}  // namespace quill
