/*
 * Carries a strike into the match step by step: damage lands, specials run, then deaths and dealt
 * damage set off their casts. Each step treats the attacker's strike and the counterattack
 * differently, and the caller runs the steps in order.
 */
#include "rules/play/combat/StrikeSteps.h"

#include "rules/play/combat/AttackEvent.h"
#include "rules/play/combat/DamageSteps.h"
#include "rules/play/effects/CombatActionModel.h"
#include "rules/play/specials/AttackSyncWhenBuildingDestroyed.h"
#include "rules/play/specials/PostAttackSpecials.h"
#include "rules/play/triggers/CastOnDamageDealt.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(StrikeSteps)

Chain<> StrikeSteps::land(Strike strike) {
    const auto changes = co_await damage_->land(strike.damage);
    // Goes out once the damage has landed, but before the resulting changes are applied to maximum
    // health.
    if (!strike.isCounterAttack) send(ATTACK_DAMAGE_DEALT, {strike.action, strike.damage});
    co_await effects_->applyMaxHpSync(changes);
    if (!strike.isCounterAttack) buildings_->constrain(*strike.damage);
}

Chain<> StrikeSteps::castSpecials(Strike strike) {
    co_await (strike.isCounterAttack ? specials_->counterSpecials(strike)
                                     : specials_->attackSpecials(strike));
}

Chain<> StrikeSteps::castOnDeath(Strike strike) {
    if (!strike.isCounterAttack) actions_->usedAttack(strike.striking->id(), strike.struck->id());
    co_await castOnDeath_->execute(strike.damage, {.slayedByInstance = strike.striking});
    // A counterattack constrains the buildings only now, after the death casts; the attacker's
    // strike did so in land().
    if (strike.isCounterAttack) buildings_->constrain(*strike.damage);
}

Chain<> StrikeSteps::castOnDamage(Strike strike) {
    if (!strike.isCounterAttack) buildings_->syncStats();
    co_await castOnDamageDealt_->execute(strike.damage);
}

}  // namespace quill
