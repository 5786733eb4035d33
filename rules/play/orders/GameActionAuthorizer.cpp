#include "rules/play/orders/GameActionAuthorizer.h"

#include <algorithm>

#include "rules/play/casting/AllowSpellStrategy.h"
#include "rules/play/combat/AttackDamageStrategy.h"
#include "rules/play/combat/AttackTargetStrategy.h"
#include "rules/play/combat/CanHealStrategy.h"
#include "rules/play/combat/HealTargetStrategy.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/effects/CombatActionStrategy.h"
#include "rules/play/movement/UnitMovingTracker.h"
#include "rules/play/targets/SpellTargetStrategy.h"
#include "rules/play/turns/TurnManager.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/PlaybackStateModel.h"
#include "rules/state/match/ActionQueue.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/ReplayStrategy.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(GameActionAuthorizer)

bool GameActionAuthorizer::actionAllowed() const {
    return !playback_->playing() && !replay_->isReplay() && !victory_->lockActions();
}

bool GameActionAuthorizer::isMoveInProgress(const Piece& piece) const {
    if (moving_->isMoving(piece)) return true;
    return std::ranges::any_of(queue_->getAll(), [&](const Action& action) {
        const auto* move = dynamic_cast<const MovementAction*>(action.get());
        const auto* both = dynamic_cast<const MoveAndAttackAction*>(action.get());
        return (move && move->unit == piece->id()) || (both && both->actor == piece->id());
    });
}

bool GameActionAuthorizer::isAttackInProgress(const Piece& piece) const {
    return std::ranges::any_of(queue_->getAll(), [&](const Action& action) {
        const auto* attack = dynamic_cast<const AttackAction*>(action.get());
        const auto* both = dynamic_cast<const MoveAndAttackAction*>(action.get());
        return (attack && attack->actor == piece->id()) || (both && both->actor == piece->id());
    });
}

bool GameActionAuthorizer::canControlInstance(const Piece& piece, bool ignoreAnimation) const {
    return piece && piece->owner() == player_->id() && turn_->isPlayerTurn() && actionAllowed() &&
           victory_->quickVictor().empty() && !queue_->isEndTurnInProgress() &&
           !queue_->isSurrenderInProgress() &&
           (ignoreAnimation || (!isMoveInProgress(piece) && !isAttackInProgress(piece)));
}

bool GameActionAuthorizer::canMove(const Piece& piece) const {
    return canControlInstance(piece) && !piece->isDead() && !piece->isBuilding() &&
           !actions_->hasUsedAllMoves(piece) && attributes_->movement(piece) > 0;
}

bool GameActionAuthorizer::hasAction(const Piece& piece) const {
    return damage_->hasAttackValue(piece) || support_->canSupportCast(piece);
}

bool GameActionAuthorizer::selectable(const Piece& piece, bool ignoreAnimation) const {
    return canControlInstance(piece, ignoreAnimation) && (hasAction(piece) || canMove(piece));
}

bool GameActionAuthorizer::canUseAction(const Piece& piece, bool ignoreAnimation) const {
    return canControlInstance(piece, ignoreAnimation) && hasAction(piece) &&
           !actions_->hasUsedAllActions(piece);
}

bool GameActionAuthorizer::isValidTarget(const Piece& actor, const Piece& target,
                                         bool ignoreRange) const {
    if (!target || target->isDead() || target == actor) return false;
    if (target->owner() == actor->owner()) {
        return heals_->isHealCapable(actor) && heals_->canHeal(actor, target, ignoreRange);
    }
    return damage_->hasAttackValue(actor) &&
           attacks_->canAttack(actor, target, attacks_->isForbidPrevTargets(actor), ignoreRange);
}

bool GameActionAuthorizer::canBeActionTarget(const Piece& actor, const Piece& target) const {
    return canBeActionTargetFromHere(actor, target) && !isMoveInProgress(target) &&
           canUseAction(actor);
}

bool GameActionAuthorizer::canBeActionTargetFromHere(const Piece& actor,
                                                     const Piece& target) const {
    return isValidTarget(actor, target, false);
}

bool GameActionAuthorizer::canBeActionTargetIfInRange(const Piece& actor,
                                                      const Piece& target) const {
    return isValidTarget(actor, target, true);
}

bool GameActionAuthorizer::canSelectSpell() const {
    return actionAllowed() && turn_->isPlayerTurn();
}

bool GameActionAuthorizer::canUseSpell(const HandCard& card) const {
    return canSelectSpell() && !allow_->check(card);
}

bool GameActionAuthorizer::canUseSpellOnTarget(std::string_view cardName, const HandCard& card,
                                               const Piece& target) const {
    return target && actionAllowed() && !isMoveInProgress(target) &&
           cardTargets_->canBeSpellTarget(cardName, card, target, player_->id());
}

}  // namespace quill
