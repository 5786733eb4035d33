/*
 * Supplies the steps of a blow, for a caller that puts them in order. strike and strikeBack build
 * a Strike with a fresh DamageGroup, land turns that group into lost health, show plays the blow,
 * and knockBack and castOnDeath deal with its consequences. Copies of a Strike share one group
 * through its pointer, so damage added in one step is there for the next.
 */
#include "core/game/gameplay/combat/StrikeSteps.h"

#include "core/game/config/GameConfig.h"
#include "core/game/gameplay/combat/ApplyAttackDamage.h"
#include "core/game/gameplay/combat/AttackDamageStrategy.h"
#include "core/game/gameplay/combat/AttackEvent.h"
#include "core/game/gameplay/combat/ModifyDamage.h"
#include "core/game/gameplay/combat/SetFacingFromAttack.h"
#include "core/game/gameplay/combat/special/AttackDrag.h"
#include "core/game/gameplay/combat/special/AttackSpecials.h"
#include "core/game/gameplay/combat/special/KnockbackFromAttack.h"
#include "core/game/gameplay/effects/EffectsManager.h"
#include "core/game/gameplay/effects/castBeforeDeath/CastBeforeDeath.h"
#include "core/game/gameplay/effects/castOnEvent/CastOnDeath.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/gameplay/show/CombatAnimator.h"
#include "core/game/gameplay/show/FigureMotion.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(StrikeSteps)

Strike StrikeSteps::strike(const Action& action, const Piece& attacker, const Piece& target,
                           std::int32_t damage) const {
    const Strike strike{attacker, target, std::make_shared<DamageGroup>(), action};
    // The main damage goes in before the specials run, so they find it in the group.
    strike.damage->add(target, damage);
    specials_->execute(strike);
    return strike;
}

Strike StrikeSteps::strikeBack(const Strike& first, std::int32_t damage) const {
    // The roles are swapped: whoever was struck now strikes. The action stays that of the first
    // blow, but the damage gets its own group.
    const Strike strike{first.struck, first.striking, std::make_shared<DamageGroup>(), first.action,
                        true};
    strike.damage->add(strike.struck, damage);
    if (usesAbilities(strike)) specials_->execute(strike);
    facing_->execute(strike.striking, strike.struck);
    return strike;
}

std::int32_t StrikeSteps::getCounterDamage(const Piece& attacker, const Piece& target) const {
    // Either piece may have left the match since the first blow; then the answer is -1 and no
    // damage is worked out.
    const bool bothThere = match_->getExistingCombatObject(attacker->id()) &&
                           match_->getExistingCombatObject(target->id());
    return bothThere ? damage_->getCounterattackDamage(attacker, target) : -1;
}

// The order matters: resolve adjusts the damage before anything reads it, and the casts before
// death finish while this blow hasn't yet taken any health.
Chain<> StrikeSteps::land(Strike strike) {
    formula_->activateResolves(*strike.damage);
    co_await castBeforeDeath_->execute(strike.damage);
    // This must be taken before the damage is applied and handed back afterwards, so that the two
    // calls enclose the change.
    const auto before = effects_->beginMaxHpSync();
    applyDamage_->applyWithoutDisplay(*strike.damage);
    // A counterattack isn't announced, so listeners hear of one dealt blow per attack.
    if (!strike.isCounterAttack) send(ATTACK_DAMAGE_DEALT, {strike.action, strike.damage});
    co_await effects_->applyMaxHpSync(strike.action, effects_->endMaxHpSync(before));
}

Chain<> StrikeSteps::show(Strike strike) {
    Together impact;
    // The animation runs alongside the drag, and its end is awaited last. Without a figure nothing
    // is added to impact, but the drag still takes place.
    if (figures_->hasFigure(strike.striking)) animator_->attackAnimation(strike, {}, impact.add());
    co_await drag_->execute(strike.striking, strike.struck, strike.action);
    co_await impact.over();
}

void StrikeSteps::knockBack(const Strike& strike) {
    if (usesAbilities(strike)) knockback_->execute(strike);
}

Chain<> StrikeSteps::castOnDeath(Strike strike) {
    co_await castOnDeath_->execute(strike.damage, {.slayedByInstance = strike.striking});
}

// The setting is read for counterattacks alone. strikeBack and knockBack both ask here, so
// specials and knockback are switched together.
bool StrikeSteps::usesAbilities(const Strike& strike) const {
    return !strike.isCounterAttack ||
           config_->getBoolean("abilityOnCounter", match_->currentVersion());
}

}  // namespace client
