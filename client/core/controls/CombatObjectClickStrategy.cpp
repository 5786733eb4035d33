#include "client/core/controls/CombatObjectClickStrategy.h"

#include "rules/play/combat/AttackDamageStrategy.h"
#include "rules/play/movement/MovementPathingCache.h"
#include "rules/play/movement/Pathing.h"
#include "rules/play/orders/ActionsValidation.h"
#include "rules/play/orders/CreateCombinedMoveAndAttack.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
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
    if (!actor || actor == target || !match_->getExistingCombatObject(actor->id())) return {};
    const auto attack = std::make_shared<AttackAction>(actor->owner(), actor->id(), target->id());
    const auto refusal = validation_->check(attack);
    if (!refusal && authorizer_->canBeActionTarget(actor, target)) {
        return {attack, &PlayerGameControlsEvent::DESELECT};
    }
    if (const Action both = moveAndAttack(actor, target)) {
        return {both, &PlayerGameControlsEvent::DESELECT};
    }
    // Whoever taps a friend of a fighter means to select them.
    const bool isFriend = actor->owner() == target->owner();
    if (!refusal || (isFriend && damage_->hasAttackValue(actor))) return {};
    return {RefusedOrder{*refusal, actor, target}};
}

Action CombatObjectClickStrategy::moveAndAttack(const Piece& actor, const Piece& target) const {
    // A selected healer stays selected while another piece is dragged: the reach on show is its.
    const bool isOthers = shown_->instance && shown_->instance != actor;
    return combined_->getAction(
        actor, isOthers ? pathing_->getValidMovement(actor) : shown_->movementMap, target);
}

}  // namespace quill
