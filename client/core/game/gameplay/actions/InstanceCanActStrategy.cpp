/*
 * Tells what a piece can still do from its death, its used moves and its targets. hasUsedActions
 * asks for any use and canMove whether all moves are gone, so the two aren't opposites.
 */
#include "core/game/gameplay/actions/InstanceCanActStrategy.h"

#include "core/game/gameplay/actions/CombatActionStrategy.h"
#include "core/game/gameplay/combat/TargetReticuleStrategy.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"

namespace client {

INJECTABLE(InstanceCanActStrategy)

bool InstanceCanActStrategy::hasUsedActions(const Piece& piece) const {
    return actions_->hasUsedMove(piece) || actions_->hasUsedAction(piece);
}

bool InstanceCanActStrategy::canMove(const Piece& piece) const {
    return !piece->isDead() && !actions_->hasUsedAllMoves(piece);
}

bool InstanceCanActStrategy::canAttack(const Piece& piece) const {
    return !piece->isDead() && targets_->hasUnitActionTargets(piece);
}

}  // namespace client
