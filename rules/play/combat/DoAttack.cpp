#include "rules/play/combat/DoAttack.h"

#include "rules/play/combat/DoAttackV2.h"
#include "rules/play/combat/PlanStrike.h"
#include "rules/play/combat/StrikeDisplay.h"
#include "rules/play/combat/StrikeSteps.h"
#include "rules/play/effects/AttackPriority.h"
#include "rules/play/triggers/CastSpellOnHit.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(DoAttack)

Chain<> DoAttack::execute(Action action, Piece attacker, Piece target) {
    match_->castOnDeathHandled.emplace();
    try {
        co_await attack(action, attacker, target);
    } catch (...) {
        match_->castOnDeathHandled.reset();
        throw;
    }
    match_->castOnDeathHandled.reset();
}

Chain<> DoAttack::attack(Action action, Piece attacker, Piece target) {
    const Strike strike = plan_->begin(action, attacker, target);
    co_await castOnHit_->beforeAttack(attacker, target);
    // It may also have sent one of them away.
    for (const Piece& piece : {attacker, target}) {
        if (piece->isDead() || !match_->isOnBoard(piece)) co_return;
    }
    if (priority_->getAttackPriority(attacker) == priority_->getAttackPriority(target)) {
        co_await exchange(strike);
    } else {
        co_await oneAfterTheOther_->execute(action, attacker, target);
    }
    send(NuxEvent::ATTACKED);
}

// Whom the first strike kills still strikes back.
Chain<> DoAttack::exchange(Strike strike) {
    plan_->strikeOut(strike);
    co_await steps_->land(strike);
    std::vector<Strike> strikes = {strike};
    if (const auto counter = plan_->strikeBack(strike)) {
        co_await steps_->land(*counter);
        match_->run(display_->blow(*counter));
        strikes.push_back(*counter);
    }
    co_await display_->blow(strike);
    co_await display_->impact(strikes);
    for (const Strike& each : strikes) co_await steps_->castSpecials(each);
    for (const Strike& each : strikes) co_await steps_->castOnDeath(each);
    match_->castOnDeathHandled.reset();
    for (const Strike& each : strikes) co_await steps_->castOnDamage(each);
}

}  // namespace quill
