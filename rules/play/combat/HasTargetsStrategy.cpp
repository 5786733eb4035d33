/*
 * Tells whether a piece can still act, which takes an action left and at least one target to
 * attack or heal; null gives false.
 */
#include "rules/play/combat/HasTargetsStrategy.h"

#include "rules/play/combat/AttackTargetStrategy.h"
#include "rules/play/combat/HealTargetStrategy.h"
#include "rules/play/effects/CombatActionStrategy.h"

namespace quill {

INJECTABLE(HasTargetsStrategy)

bool HasTargetsStrategy::hasTargets(const Piece& piece) const {
    return piece && !actions_->hasUsedAllActions(piece) &&
           (!attacks_->all(piece).empty() || !heals_->all(piece).empty());
}

}  // namespace quill
