#include "rules/play/combat/DoAttack.h"

#include "rules/play/combat/AttackDamageStrategy.h"
#include "rules/play/combat/DamageDisplay.h"
#include "rules/play/combat/DoAttackV2.h"
#include "rules/play/combat/SetFacingFromAttack.h"
#include "rules/play/combat/StrikeSteps.h"
#include "rules/play/effects/AttackPriority.h"
#include "rules/play/effects/CombatActionModel.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/specials/AttackSyncWhenBuildingDestroyed.h"
#include "rules/play/specials/Backlash.h"
#include "rules/play/specials/PostAttackSpecials.h"
#include "rules/play/triggers/CastOnDamageDealt.h"
#include "rules/play/triggers/CastSpellOnHit.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/ModifySpellModel.h"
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
    const Strike strike = begin(action, attacker, target);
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

Strike DoAttack::begin(const Action& action, const Piece& attacker, const Piece& target) {
    const std::int32_t damage = damage_->getAttackDamage(attacker, target);
    cards_->trackAttack(damage);
    const Strike strike = steps_->strike(action, attacker, target, damage);
    removeStealth(attacker);
    return strike;
}

void DoAttack::removeStealth(const Piece& attacker) {
    for (const PieceEffect& stealth : effects_->getEffectInstancesByEffect(attacker, "stealth2")) {
        effectsManager_->remove(attacker, stealth->name);
    }
}

// Whom the first strike kills still strikes back.
Chain<> DoAttack::exchange(Strike strike) {
    facing_->execute(strike.striking, strike.struck);
    backlash_->execute(strike);
    co_await steps_->land(strike);
    buildings_->constrain(*strike.damage);

    const std::int32_t damage = steps_->getCounterDamage(strike.striking, strike.struck);
    const bool strikesBack = damage != -1;
    Strike counter{strike.struck, strike.striking, std::make_shared<DamageGroup>(), strike.action,
                   true};
    if (strikesBack) {
        counter = steps_->strikeBack(strike, damage);
        co_await steps_->land(counter);
        animator_->attackAnimation(counter, {}, {});
    }
    co_await steps_->show(strike);

    steps_->knockBack(strike);
    if (strikesBack) steps_->knockBack(counter);
    co_await showDamage(strike, counter);

    co_await postAttack_->attackSpecials(strike);
    co_await postAttack_->counterSpecials(counter);
    actions_->usedAttack(strike.striking->id(), strike.struck->id());
    co_await steps_->castOnDeath(strike);
    co_await steps_->castOnDeath(counter);
    buildings_->constrain(*counter.damage);
    buildings_->syncStats();
    match_->castOnDeathHandled.reset();
    co_await castOnDamageDealt_->execute(strike.damage);
    co_await castOnDamageDealt_->execute(counter.damage);
}

// Both at the same time: they only show what has happened.
Chain<> DoAttack::showDamage(Strike strike, Strike counter) {
    Together displays;
    match_->run(display_->execute(strike.damage), displays.add());
    match_->run(display_->execute(counter.damage), displays.add());
    co_await displays.over();
}

}  // namespace quill
