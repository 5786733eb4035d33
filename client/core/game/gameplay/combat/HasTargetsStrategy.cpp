/*
 * Tells whether a piece has both an action left and somebody to attack or heal.
 */
#include "core/game/gameplay/combat/HasTargetsStrategy.h"

#include "core/game/gameplay/actions/CombatActionStrategy.h"
#include "core/game/gameplay/combat/AttackTargetStrategy.h"
#include "core/game/gameplay/combat/HealTargetStrategy.h"

namespace client {

INJECTABLE(HasTargetsStrategy)

bool HasTargetsStrategy::hasTargets(const Piece& piece) const {
    // The order saves work: target lists are asked for only while an action is left, and those to
    // heal only when there is nobody to attack.
    return piece && !actions_->hasUsedAllActions(piece) &&
           (!attacks_->all(piece).empty() || !heals_->all(piece).empty());
}

}  // namespace client
