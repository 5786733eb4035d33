/*
 * Holds the single steps of an attack, for the first blow and the one struck back. strike and
 * strikeBack build a Strike, whose damage group the later steps share: show animates it, land
 * applies it, and knockBack and castOnDeath deal with what follows.
 */
#include "rules/combat/StrikeSteps.h"

#include "rules/combat/ApplyAttackDamage.h"
#include "rules/combat/AttackDamageStrategy.h"
#include "rules/combat/AttackEvent.h"
#include "rules/combat/ModifyDamage.h"
#include "rules/combat/SetFacingFromAttack.h"
#include "rules/content/GameConfig.h"
#include "rules/effects/EffectsManager.h"
#include "rules/match/MatchModel.h"
#include "rules/pieces/ICombatObjectInstance.h"
#include "rules/show/CombatAnimator.h"
#include "rules/show/FigureMotion.h"
#include "rules/specials/AttackDrag.h"
#include "rules/specials/AttackSpecials.h"
#include "rules/specials/KnockbackFromAttack.h"
#include "rules/triggers/CastBeforeDeath.h"
#include "rules/triggers/CastOnDeath.h"

namespace quill {

INJECTABLE(StrikeSteps)

Strike StrikeSteps::strike(const Action& action, const Piece& attacker, const Piece& target,
                           std::int32_t damage) const {
    const Strike strike{attacker, target, std::make_shared<DamageGroup>(), action};
    // The target goes in before the specials run, so they find it in the group. The group is
    // shared by pointer, so what they change there is seen through every copy of the strike.
    strike.damage->add(target, damage);
    specials_->execute(strike);
    return strike;
}

Strike StrikeSteps::strikeBack(const Strike& first, std::int32_t damage) const {
    const Strike strike{first.struck, first.striking, std::make_shared<DamageGroup>(), first.action,
                        true};
    // The roles are swapped by now: struck is the piece that made the first blow.
    strike.damage->add(strike.struck, damage);
    if (usesAbilities(strike)) specials_->execute(strike);
    facing_->execute(strike.striking, strike.struck);
    return strike;
}

std::int32_t StrikeSteps::getCounterDamage(const Piece& attacker, const Piece& target) const {
    const bool bothThere = match_->getExistingCombatObject(attacker->id()) &&
                           match_->getExistingCombatObject(target->id());
    // -1 means that one of the two is no longer on hand, which a counterattack of 0 damage doesn't
    // say.
    return bothThere ? damage_->getCounterattackDamage(attacker, target) : -1;
}

Chain<> StrikeSteps::land(Strike strike) {
    formula_->activateResolves(*strike.damage);
    // Awaited before any health is lost, so these casts still meet the pieces as they were before
    // the blow.
    co_await castBeforeDeath_->execute(strike.damage);
    const auto before = effects_->beginMaxHpSync();
    applyDamage_->applyWithoutDisplay(*strike.damage);
    // Sent once the damage is in, and only for the first blow, not for one struck back.
    if (!strike.isCounterAttack) send(ATTACK_DAMAGE_DEALT, {strike.action, strike.damage});
    co_await effects_->applyMaxHpSync(strike.action, effects_->endMaxHpSync(before));
}

Chain<> StrikeSteps::show(Strike strike) {
    Together impact;
    // The animation is started but not awaited here, so the drag runs alongside it. The step ends
    // when both are over; a piece without a figure has only the drag.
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

bool StrikeSteps::usesAbilities(const Strike& strike) const {
    // The attacker's own blow always uses them; a blow struck back does so only if the config of
    // the match's version says so.
    return !strike.isCounterAttack ||
           config_->getBoolean("abilityOnCounter", match_->currentVersion());
}

}  // namespace quill
