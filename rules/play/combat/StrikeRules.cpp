/*
 * Decides whether a piece may act on another and, if not, why. Ownership picks the branch: a
 * target with the same owner is a matter of healing, any other of attacking. allows() answers
 * through the target strategies, getRefusal() checks obstacles in a fixed order and names the
 * first, and HasTargetsStrategy asks whether an action and a target for it are left.
 */
#include "rules/play/combat/StrikeRules.h"

#include "rules/play/combat/AttackDamageStrategy.h"
#include "rules/play/combat/AttackRangeStrategy.h"
#include "rules/play/combat/AttackTargetStrategy.h"
#include "rules/play/combat/HealTargetStrategy.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/effects/CombatActionStrategy.h"
#include "rules/play/effects/FrozenStrategy.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(StrikeRules)

bool StrikeRules::hasAction(const Piece& piece) const {
    return damage_->hasAttackValue(piece) || support_->canSupportCast(piece);
}

bool StrikeRules::allows(const Piece& actor, const Piece& target, bool ignoreRange) const {
    // This comes first because the owner check below needs a target that isn't null. It also keeps
    // a piece from healing itself.
    if (!target || target->isDead() || target == actor) return false;
    if (target->owner() == actor->owner()) {
        return heals_->isHealCapable(actor) && heals_->canHeal(actor, target, ignoreRange);
    }
    return damage_->hasAttackValue(actor) &&
           attacks_->canAttack(actor, target, attacks_->isForbidPrevTargets(actor), ignoreRange);
}

Refusal StrikeRules::getRefusal(const Piece& actor, const Piece& target) const {
    return actor->owner() == target->owner() ? ofHeal(actor, target) : ofAttack(actor, target);
}

Refusal StrikeRules::ofAttack(const Piece& actor, const Piece& target) const {
    if (!damage_->hasAttackValue(actor)) {
        return heals_->isHealCapable(actor) ? Refusal::HELPS_FRIENDS_ONLY : Refusal::CANT_ATTACK;
    }
    if (attributes_->hasJustArrived(actor)) return Refusal::JUST_ARRIVED;
    if (isFrozen(actor)) return Refusal::FROZEN;
    if (range_->isBlocked(actor, target)) return Refusal::BLOCKED;
    if (range_->tooFarAway(actor, target)) return Refusal::TOO_FAR;
    if (range_->tooClose(actor, target)) return Refusal::TOO_CLOSE;
    // With actions left, something other than the obstacles above rules out this target. With none
    // left, the answer depends on whether one was spent.
    if (!actions_->hasUsedAllActions(actor)) return Refusal::NO_TARGET;
    return actions_->hasUsedAction(actor) ? Refusal::HAS_ATTACKED : Refusal::CANT_ATTACK;
}

Refusal StrikeRules::ofHeal(const Piece& actor, const Piece& target) const {
    // Asked regardless of range, so that a fit target far away gets TOO_FAR below and not
    // NO_TARGET.
    if (!heals_->isHealCapable(actor) || !heals_->canHeal(actor, target, true)) {
        return Refusal::NO_TARGET;
    }
    if (attributes_->hasJustArrived(actor)) return Refusal::JUST_ARRIVED;
    if (isFrozen(actor)) return Refusal::FROZEN;
    return healRange_->inRange(actor, target) ? Refusal::HAS_HELPED : Refusal::TOO_FAR;
}

/// It may be frozen and not yet feel it.
bool StrikeRules::isFrozen(const Piece& actor) const {
    // A frozen piece that still has attacks doesn't count yet. attackCount() is also 0 for a piece
    // that has just arrived, so callers check JUST_ARRIVED before this.
    return FrozenStrategy::isFrozen(actor) && attributes_->attackCount(actor) <= 0;
}

INJECTABLE(HasTargetsStrategy)

bool HasTargetsStrategy::hasTargets(const Piece& piece) const {
    return piece && !actions_->hasUsedAllActions(piece) &&
           (!attacks_->all(piece).empty() || !heals_->all(piece).empty());
}

}  // namespace quill
