#include "rules/play/combat/StrikeSteps.h"

#include "rules/play/combat/ApplyAttackDamage.h"
#include "rules/play/combat/AttackDamageStrategy.h"
#include "rules/play/combat/AttackEvent.h"
#include "rules/play/combat/AttackSpecials.h"
#include "rules/play/combat/ModifyDamage.h"
#include "rules/play/combat/SetFacingFromAttack.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/show/FigureMotion.h"
#include "rules/play/specials/AttackDrag.h"
#include "rules/play/specials/KnockbackFromAttack.h"
#include "rules/play/triggers/CastBeforeDeath.h"
#include "rules/play/triggers/CastOnDeath.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(StrikeSteps)

Strike StrikeSteps::strike(const Action& action, const Piece& attacker, const Piece& target,
                           std::int32_t damage) const {
    const Strike strike{attacker, target, std::make_shared<DamageGroup>(), action};
    strike.damage->add(target, damage);
    specials_->execute(strike);
    return strike;
}

Strike StrikeSteps::strikeBack(const Strike& first, std::int32_t damage) const {
    const Strike strike{first.struck, first.striking, std::make_shared<DamageGroup>(), first.action,
                        true};
    strike.damage->add(strike.struck, damage);
    if (usesAbilities(strike)) specials_->execute(strike);
    facing_->execute(strike.striking, strike.struck);
    return strike;
}

std::int32_t StrikeSteps::getCounterDamage(const Piece& attacker, const Piece& target) const {
    const bool bothThere = match_->isOnBoard(attacker) && match_->isOnBoard(target);
    return bothThere ? damage_->getCounterattackDamage(attacker, target) : -1;
}

Chain<> StrikeSteps::land(Strike strike) {
    formula_->activateResolves(*strike.damage);
    co_await castBeforeDeath_->execute(strike.damage);
    const auto before = effects_->beginMaxHpSync();
    applyDamage_->applyWithoutDisplay(*strike.damage);
    if (!strike.isCounterAttack) send(ATTACK_DAMAGE_DEALT, {strike.action, strike.damage});
    co_await effects_->applyMaxHpSync(effects_->endMaxHpSync(before));
}

Chain<> StrikeSteps::show(Strike strike) {
    Together impact;
    if (figures_->hasFigure(strike.striking)) animator_->attackAnimation(strike, {}, impact.add());
    co_await drag_->execute(strike.striking, strike.struck);
    co_await impact.over();
}

void StrikeSteps::knockBack(const Strike& strike) {
    if (usesAbilities(strike)) knockback_->execute(strike);
}

Chain<> StrikeSteps::castOnDeath(Strike strike) {
    co_await castOnDeath_->execute(strike.damage, {.slayedByInstance = strike.striking});
}

bool StrikeSteps::usesAbilities(const Strike& strike) const {
    return !strike.isCounterAttack || content_->flag("abilityOnCounter");
}

}  // namespace quill
