/*
 * Finds the reason, if there is one, why a piece can't attack or heal another. The actor's
 * abilities pick the branch: a piece with an attack value is judged as an attacker, else one that
 * can cast support as a healer, and the rest as having no attack. Within a branch the first check
 * that applies decides, so the order of the checks sets which message the player gets. An empty
 * key means that there is nothing to complain of.
 */
#include "client/core/controls/CombatObjectClickErrors.h"

#include "rules/play/combat/AttackDamageStrategy.h"
#include "rules/play/combat/AttackRangeStrategy.h"
#include "rules/play/combat/CanHealStrategy.h"
#include "rules/play/combat/HealRangeStrategy.h"
#include "rules/play/effects/CombatActionStrategy.h"
#include "rules/state/outside/GameTexts.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(CombatObjectClickErrors)

GameError CombatObjectClickErrors::get(const Piece& actor, const Piece& target) const {
    const Reason reason = reasonOf(actor, target);
    // The target is filled in even without an error, and no text is looked up for the empty key.
    if (reason.key.empty()) return {.error = {}, .target = target};
    return {.error = texts_->get(reason.key), .target = reason.piece};
}

CombatObjectClickErrors::Reason CombatObjectClickErrors::reasonOf(const Piece& actor,
                                                                  const Piece& target) const {
    if (actor->id() == target->id()) return {};
    // Comes before the support check, so a piece that can do both gets no healing errors, and its
    // own side's pieces give it no error at all.
    if (damage_->hasAttackValue(actor)) return noAttack(actor, target);
    if (support_->canSupportCast(actor)) return noHeal(actor, target);
    if (actor->owner() == target->owner()) return {};
    return {"combatError.zeroAttack", actor};
}

CombatObjectClickErrors::Reason CombatObjectClickErrors::noAttack(const Piece& actor,
                                                                  const Piece& target) const {
    if (actor->owner() == target->owner()) return {};
    // Told ahead of the range: a summon-sick piece that is also too far away gets this message,
    // not the one about range.
    if (actor->hasEffectByName("summon_sick_attack") || actor->hasEffectByName("summon_sick")) {
        return {"combatError.summoningSickness", target};
    }
    if (range_->isBlocked(actor, target)) return {"combatError.blocked", target};
    if (range_->tooFarAway(actor, target)) return {"combatError.outOfRange", target};
    if (range_->tooClose(actor, target)) return {"combatError.tooClose", target};
    if (actions_->hasUsedAllActions(actor)) return {"combatError.alreadyAttacked", actor};
    return {};
}

CombatObjectClickErrors::Reason CombatObjectClickErrors::noHeal(const Piece& actor,
                                                                const Piece& target) const {
    // An actor that gets here has no attack value, so an enemy is refused before the range
    // matters.
    if (actor->owner() != target->owner()) return {"combatError.cannotAttack", actor};
    if (!healRange_->inRange(actor, target)) return {"combatError.outOfRange", target};
    if (actions_->hasUsedAllActions(actor)) return {"combatError.alreadyHealed", actor};
    return {};
}

}  // namespace quill
