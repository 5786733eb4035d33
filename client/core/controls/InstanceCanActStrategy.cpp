#include "client/core/controls/InstanceCanActStrategy.h"

#include "client/core/controls/TargetReticuleStrategy.h"
#include "client/core/settings/UserSettings.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/effects/CombatActionStrategy.h"
#include "rules/play/movement/Pathing.h"
#include "rules/play/orders/GameActionAuthorizer.h"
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

InstanceCanActStrategy::Mark InstanceCanActStrategy::getMark(const Piece& piece) const {
    const bool showsSpent = settings_->isUnitFeedback(UserSettings::UNIT_FEEDBACK_GREYSCALE);
    const bool canOrder = settings_->isUnitFeedback(UserSettings::UNIT_FEEDBACK_GLOW) &&
                          authorizer_->canControlInstance(piece);
    if (attributes_->hasJustArrived(piece) ||
        (showsSpent && hasUsedActions(piece) && !canAct(piece))) {
        return canOrder && canMove(piece) ? Mark::CAN_ONLY_WALK : Mark::SPENT;
    }
    return canOrder && canAct(piece) ? Mark::CAN_ACT : Mark::NONE;
}

}  // namespace quill
