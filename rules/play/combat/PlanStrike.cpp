/*
 * Builds the Strike records of an attack and fills their damage groups. The attacker's strike,
 * whether opened by begin() or worked out again by strike(), normally goes through make(), which
 * enters the target's damage first and then lets the specials work on the same shared DamageGroup.
 * strikeOut() and strikeBack() add the turning, the self-inflicted damage and the counterattack.
 */
#include "rules/play/combat/PlanStrike.h"

#include "platform/data/Numbers.h"
#include "rules/play/combat/AttackDamageStrategy.h"
#include "rules/play/combat/AttackSpecials.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/show/FacingUpdate.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/ModifySpellModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

/// Some attackers hurt themselves when they strike. Nothing protects them from it.
class Backlash {
public:
    void execute(const Strike& strike) const;

private:
    Inject<EffectsProvider> effects_;
};

INJECTABLE(Backlash)

void Backlash::execute(const Strike& strike) const {
    // The attacker's own damage joins the group of the strike, so it lands along with the
    // target's; zero adds no entry.
    const auto damage = platform::toInt32(effects_->getEffects(strike.striking, "backlash"));
    if (damage != 0) strike.damage->add(strike.striking, damage);
}

INJECTABLE(PlanStrike)

Strike PlanStrike::make(const Action& action, const Piece& attacker, const Piece& target,
                        std::int32_t damage) const {
    // The Strike is const but the group behind its pointer isn't, so later steps can still add to
    // it, and copies of the Strike share it.
    const Strike strike{attacker, target, std::make_shared<DamageGroup>(), action};
    strike.damage->add(target, damage);
    specials_->execute(strike);
    return strike;
}

Strike PlanStrike::begin(const Action& action, const Piece& attacker, const Piece& target) {
    const std::int32_t damage = damage_->getAttackDamage(attacker, target);
    cards_->trackAttack(damage);
    const Strike strike = make(action, attacker, target, damage);
    // Stealth goes only after damage and specials are settled, so both are worked out for a still
    // hidden attacker.
    effects_->removeStealth(attacker);
    return strike;
}

Strike PlanStrike::strike(const Action& action, const Piece& attacker, const Piece& target) const {
    const bool canStrike = !attacker->isDead() && !target->isDead() &&
                           match_->isOnBoard(attacker) && match_->isOnBoard(target);
    // With the flag on, an impossible strike gets an empty group and no specials. With it off,
    // make() runs with 0 damage and the specials still execute.
    if (!canStrike && content_->flag("feb2018fixes")) {
        return {attacker, target, std::make_shared<DamageGroup>(), action};
    }
    return make(action, attacker, target,
                canStrike ? damage_->getAttackDamage(attacker, target) : 0);
}

void PlanStrike::strikeOut(const Strike& strike) const {
    facing_->execute(strike.striking, strike.struck);
    backlash_->execute(strike);
}

std::optional<Strike> PlanStrike::strikeBack(const Strike& first) const {
    if (!match_->isOnBoard(first.striking) || !match_->isOnBoard(first.struck)) return {};
    const std::int32_t damage = damage_->getCounterattackDamage(first.striking, first.struck);
    // Only -1 means no counterattack; a damage of 0 still strikes back and turns the piece.
    if (damage == -1) return {};
    // The roles swap here, and the final true marks the counterattack.
    const Strike strike{first.struck, first.striking, std::make_shared<DamageGroup>(), first.action,
                        true};
    strike.damage->add(strike.struck, damage);
    if (content_->flag("abilityOnCounter")) specials_->execute(strike);
    facing_->execute(strike.striking, strike.struck);
    return strike;
}

}  // namespace quill
