/*
 * Lets two pieces strike one after the other, the one with the higher priority first. Each strike
 * goes through damage, display and triggers in carryOut before the other begins.
 * castOnDeathHandled is set here but not reset, which is left to the caller.
 */
#include "rules/play/combat/DoAttackV2.h"

#include "rules/play/combat/PlanStrike.h"
#include "rules/play/combat/StrikeDisplay.h"
#include "rules/play/combat/StrikeSteps.h"
#include "rules/play/effects/AttackPriority.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(DoAttackV2)

Chain<> DoAttackV2::execute(Action action, Piece attacker, Piece target) {
    const Strike strike = plan_->strike(action, attacker, target);
    match_->castOnDeathHandled.emplace();
    plan_->strikeOut(strike);
    // Equal priorities would fall into the else branch and let the target begin.
    if (priority_->getAttackPriority(attacker) > priority_->getAttackPriority(target)) {
        co_await carryOut(strike);
        if (!attacker->isDead() && !target->isDead()) co_await strikeBack(strike);
    } else {
        co_await strikeBack(strike);
        // The counter-strike may have changed what the attacker deals, so the earlier plan isn't
        // reused.
        co_await carryOut(plan_->strike(action, attacker, target));
    }
}

Chain<> DoAttackV2::carryOut(Strike strike) {
    co_await steps_->land(strike);
    co_await display_->blow(strike);
    co_await display_->impact({strike});
    co_await steps_->castSpecials(strike);
    co_await steps_->castOnDeath(strike);
    co_await steps_->castOnDamage(strike);
}

Chain<> DoAttackV2::strikeBack(Strike strike) {
    if (const auto counter = plan_->strikeBack(strike)) co_await carryOut(*counter);
}

}  // namespace quill
