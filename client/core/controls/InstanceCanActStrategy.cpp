#include "client/core/controls/InstanceCanActStrategy.h"

#include "client/core/controls/TargetReticuleStrategy.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/effects/CombatActionStrategy.h"
#include "rules/play/movement/Pathing.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(InstanceCanActStrategy)

bool InstanceCanActStrategy::hasUsedActions(const Piece& piece) const {
    return actions_->hasUsedMove(piece) || actions_->hasUsedAction(piece);
}

bool InstanceCanActStrategy::canMove(const Piece& piece) const {
    return !piece->isDead() && !actions_->hasUsedAllMoves(piece) &&
           attributes_->movement(piece) > 0 &&
           !pathing_->getValidMovement(piece).getTiles().empty();
}

bool InstanceCanActStrategy::canAttack(const Piece& piece) const {
    return !piece->isDead() && targets_->hasUnitActionTargets(piece);
}

}  // namespace quill
