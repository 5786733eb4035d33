/*
 * Tells whether a piece has anyone left to attack or heal; null, or one with all actions used, has
 * none.
 */
#include "rules/combat/HasTargetsStrategy.h"

#include "rules/actions/CombatActionStrategy.h"
#include "rules/combat/AttackTargetStrategy.h"
#include "rules/combat/HealTargetStrategy.h"

namespace quill {

INJECTABLE(HasTargetsStrategy)

bool HasTargetsStrategy::hasTargets(const Piece& piece) const {
    return piece && !actions_->hasUsedAllActions(piece) &&
           (!attacks_->all(piece).empty() || !heals_->all(piece).empty());
}

}  // namespace quill
