/*
 * Resolves an attack of one piece on another, as a simultaneous exchange when their priorities are
 * equal and as two separate strikes when they differ. StrikeSteps holds what a strike does to the
 * match, and both ways go through it in the same order: land, then the display, castSpecials,
 * castOnDeath and castOnDamage. PlanStrike supplies the strikes, and there may be no
 * counter-strike. The state castOnDeathHandled in the match spans the attack and is cleared again
 * by DoAttack.
 */
#include "rules/play/combat/DoAttack.h"

#include "base/Inject.h"
#include "rules/play/combat/AttackEvent.h"
#include "rules/play/combat/DamageSteps.h"
#include "rules/play/combat/PlanStrike.h"
#include "rules/play/combat/StrikeDisplay.h"
#include "rules/play/effects/AttackPriority.h"
#include "rules/play/effects/CombatActionModel.h"
#include "rules/play/specials/AttackSyncWhenBuildingDestroyed.h"
#include "rules/play/specials/PostAttackSpecials.h"
#include "rules/play/triggers/CastOnDamageDealt.h"
#include "rules/play/triggers/CastSpellOnHit.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

/// What a strike does, in this order. That of the attacker does more than that with which its
/// target strikes back.
class StrikeSteps : public BusListener {
public:
    Chain<> land(Strike strike);
    /// Once everybody has seen the damage.
    Chain<> castSpecials(Strike strike);
    Chain<> castOnDeath(Strike strike);
    Chain<> castOnDamage(Strike strike);

private:
    Inject<AttackSyncWhenBuildingDestroyed> buildings_;
    Inject<CastOnDamageDealt> castOnDamageDealt_;
    Inject<CastOnDeath> castOnDeath_;
    Inject<CombatActionModel> actions_;
    Inject<DamageSteps> damage_;
    Inject<EffectsManager> effects_;
    Inject<PostAttackSpecials> specials_;
};

INJECTABLE(StrikeSteps)

Chain<> StrikeSteps::land(Strike strike) {
    const auto changes = co_await damage_->land(strike.damage);
    // Goes out when the health has been taken but before the max health changes are applied.
    if (!strike.isCounterAttack) send(ATTACK_DAMAGE_DEALT, {strike.action, strike.damage});
    co_await effects_->applyMaxHpSync(changes);
    // After a counter-strike this waits until castOnDeath has run the death triggers.
    if (!strike.isCounterAttack) buildings_->constrain(*strike.damage);
}

Chain<> StrikeSteps::castSpecials(Strike strike) {
    co_await (strike.isCounterAttack ? specials_->counterSpecials(strike)
                                     : specials_->attackSpecials(strike));
}

Chain<> StrikeSteps::castOnDeath(Strike strike) {
    // Counted before the death triggers run. Striking back doesn't count as an attack of the piece
    // that does it.
    if (!strike.isCounterAttack) actions_->usedAttack(strike.striking->id(), strike.struck->id());
    co_await castOnDeath_->execute(strike.damage, {.slayedByInstance = strike.striking});
    if (strike.isCounterAttack) buildings_->constrain(*strike.damage);
}

Chain<> StrikeSteps::castOnDamage(Strike strike) {
    if (!strike.isCounterAttack) buildings_->syncStats();
    co_await castOnDamageDealt_->execute(strike.damage);
}

/// An attack in which the quicker piece strikes first. Each strike is complete in itself, and the
/// second begins when the first has ended.
class DoAttackV2 {
public:
    Chain<> execute(Action action, Piece attacker, Piece target);

private:
    Chain<> carryOut(Strike strike);
    /// Over at once when the target can't.
    Chain<> strikeBack(Strike strike);

    Inject<AttackPriority> priority_;
    Inject<MatchModel> match_;
    Inject<PlanStrike> plan_;
    Inject<StrikeDisplay> display_;
    Inject<StrikeSteps> steps_;
};

INJECTABLE(DoAttackV2)

Chain<> DoAttackV2::execute(Action action, Piece attacker, Piece target) {
    const Strike strike = plan_->strike(action, attacker, target);
    // Starts afresh, so what was recorded since DoAttack::execute, such as during beforeAttack, is
    // dropped. DoAttack resets it in the end.
    match_->castOnDeathHandled.emplace();
    plan_->strikeOut(strike);
    // DoAttack comes here only with unequal priorities, so the else branch means that the target
    // is quicker: 2 against 1 takes the first branch, 1 against 2 the second.
    if (priority_->getAttackPriority(attacker) > priority_->getAttackPriority(target)) {
        co_await carryOut(strike);
        // Both are checked, since the triggers of the first strike can also have killed the
        // attacker.
        if (!attacker->isDead() && !target->isDead()) co_await strikeBack(strike);
    } else {
        co_await strikeBack(strike);
        // Planned again, because the first plan dates from before the counter-strike and its
        // triggers changed the pieces.
        co_await carryOut(plan_->strike(action, attacker, target));
    }
}

Chain<> DoAttackV2::carryOut(Strike strike) {
    // The health is already gone when the blow is shown, and the triggers wait until the impact
    // has been.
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

INJECTABLE(DoAttack)

Chain<> DoAttack::execute(Action action, Piece attacker, Piece target) {
    // Set only while an attack runs, so every way out must reset it: the catch for an exception,
    // the last line for a normal end or an early return from attack.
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
    // Planned before the cast on hit. The exchange uses this strike, whereas DoAttackV2 plans its
    // own afterwards.
    const Strike strike = plan_->begin(action, attacker, target);
    co_await castOnHit_->beforeAttack(attacker, target);
    // It may also have sent one of them away.
    for (const Piece& piece : {attacker, target}) {
        // Leaving here also skips the ATTACKED event.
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
        // Started without waiting, so that it can overlap with the attacker's blow, which is
        // awaited below.
        match_->run(display_->blow(*counter));
        strikes.push_back(*counter);
    }
    co_await display_->blow(strike);
    co_await display_->impact(strikes);
    // Each step is done for both strikes before the next one starts, so the deaths on both sides
    // are settled before the damage triggers of either.
    for (const Strike& each : strikes) co_await steps_->castSpecials(each);
    for (const Strike& each : strikes) co_await steps_->castOnDeath(each);
    // The damage triggers run without the record of handled deaths. The later reset in execute
    // then changes nothing.
    match_->castOnDeathHandled.reset();
    for (const Strike& each : strikes) co_await steps_->castOnDamage(each);
}

}  // namespace quill
