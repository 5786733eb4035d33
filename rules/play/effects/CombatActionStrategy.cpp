/*
 * Weighs the counts in CombatActionModel against the allowances from AttributeProvider, which are
 * asked for afresh at each call, so an effect gained during the turn counts at once.
 */
#include "rules/play/effects/CombatActionStrategy.h"

#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/effects/CombatActionModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(CombatActionStrategy)

bool CombatActionStrategy::hasUsedAllMoves(const Piece& piece, std::int32_t queued) const {
    // With 2 moves allowed, 1 made and 1 queued, 2 >= 2 means that none is left.
    return actions_->getMovedCount(piece->id()) + queued >= attributes_->movementCount(piece);
}

bool CombatActionStrategy::hasUsedAllActions(const Piece& piece, std::int32_t queued) const {
    return actions_->getActionCount(piece->id()) + queued >= attributes_->attackCount(piece);
}

bool CombatActionStrategy::canWalk(const Piece& unit) const {
    return !hasUsedAllMoves(unit) && attributes_->movement(unit) > 0;
}

bool CombatActionStrategy::hasUsedMove(const Piece& piece) const {
    return actions_->getMovedCount(piece->id()) > 0;
}

bool CombatActionStrategy::hasUsedAction(const Piece& piece) const {
    return actions_->getActionCount(piece->id()) > 0;
}

void CombatActionStrategy::consumeRemainingMovement(const Piece& piece) {
    // Afterwards hasUsedMove also says yes if the allowance is above 0, even for a piece that
    // never moved.
    actions_->setMoved(piece->id(), attributes_->movementCount(piece));
}

}  // namespace quill
