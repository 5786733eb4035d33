#include "client/core/controls/CombatObjectClickStrategy.h"

#include "client/core/controls/CombatObjectClickErrors.h"
#include "rules/play/combat/HealTargetStrategy.h"
#include "rules/play/movement/MovementPathingCache.h"
#include "rules/play/movement/Pathing.h"
#include "rules/play/orders/CreateCombinedMoveAndAttack.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/PlayerChoice.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(CombatObjectClickStrategy)

BoardCommands CombatObjectClickStrategy::getTapEvents(const Piece& tapped) const {
    return order(choice_->selected, tapped);
}

BoardCommands CombatObjectClickStrategy::getDragEvents(const Piece& target) const {
    return order(choice_->dragged, target);
}

BoardCommands CombatObjectClickStrategy::order(const Piece& actor, const Piece& target) const {
    if (!actor || !match_->getExistingCombatObject(actor->id())) return {};
    // A friend who needs nothing is selected instead.
    if (actor->owner() == target->owner() && !heals_->helps(actor, target)) return {};
    if (const Action action = actionFor(actor, target)) {
        return {action, &PlayerGameControlsEvent::DESELECT};
    }
    const GameError error = errors_->get(actor, target);
    return error.error.empty() ? BoardCommands() : BoardCommands{error};
}

Action CombatObjectClickStrategy::actionFor(const Piece& actor, const Piece& target) const {
    if (!actor->isDead() && authorizer_->canBeActionTarget(actor, target)) {
        return std::make_shared<AttackAction>(actor->owner(), actor->id(), target->id());
    }
    // A selected healer stays selected while another piece is dragged: the reach on show is its.
    const bool isOthers = shown_->instance && shown_->instance != actor;
    return combined_->getAction(
        actor, isOthers ? pathing_->getValidMovement(actor) : shown_->movementMap, target);
}

}  // namespace quill
