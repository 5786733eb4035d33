#include "rules/play/combat/DoAttackV2.h"

#include "rules/play/combat/AttackDamageStrategy.h"
#include "rules/play/combat/DamageDisplay.h"
#include "rules/play/combat/SetFacingFromAttack.h"
#include "rules/play/combat/StrikeSteps.h"
#include "rules/play/effects/AttackPriority.h"
#include "rules/play/effects/CombatActionModel.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/specials/AttackSyncWhenBuildingDestroyed.h"
#include "rules/play/specials/Backlash.h"
#include "rules/play/specials/PostAttackSpecials.h"
#include "rules/play/triggers/CastOnDamageDealt.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(DoAttackV2)

Chain<> DoAttackV2::execute(Action action, Piece attacker, Piece target) {
    const Strike strike = createStrike(action, attacker, target);
    match_->castOnDeathHandled.emplace();
    facing_->execute(attacker, target);
    backlash_->execute(strike);
    if (priority_->getAttackPriority(attacker) > priority_->getAttackPriority(target)) {
        co_await attackerStrikes(strike);
        if (!attacker->isDead() && !target->isDead()) co_await targetStrikesBack(strike);
    } else {
        co_await targetStrikesBack(strike);
        co_await attackerStrikes(createStrike(action, attacker, target));
    }
}

Chain<> DoAttackV2::attackerStrikes(Strike strike) {
    co_await steps_->land(strike);
    buildings_->constrain(*strike.damage);
    co_await steps_->show(strike);
    steps_->knockBack(strike);
    co_await display_->execute(strike.damage);
    co_await postAttack_->attackSpecials(strike);
    actions_->usedAttack(strike.striking->id(), strike.struck->id());
    co_await steps_->castOnDeath(strike);
    buildings_->syncStats();
    co_await castOnDamageDealt_->execute(strike.damage);
}

Chain<> DoAttackV2::targetStrikesBack(Strike strike) {
    const std::int32_t damage = steps_->getCounterDamage(strike.striking, strike.struck);
    if (damage == -1) co_return;
    const Strike counter = steps_->strikeBack(strike, damage);
    co_await steps_->land(counter);
    co_await answered(
        [&](Done impact) { animator_->attackAnimation(counter, {}, std::move(impact)); });
    steps_->knockBack(counter);
    co_await display_->execute(counter.damage);
    co_await postAttack_->counterSpecials(counter);
    co_await steps_->castOnDeath(counter);
    buildings_->constrain(*counter.damage);
    co_await castOnDamageDealt_->execute(counter.damage);
}

Strike DoAttackV2::createStrike(const Action& action, const Piece& attacker,
                                const Piece& target) const {
    if (canStrike(attacker, target)) {
        return steps_->strike(action, attacker, target, damage_->getAttackDamage(attacker, target));
    }
    if (content_->flag("feb2018fixes")) {
        return {attacker, target, std::make_shared<DamageGroup>(), action};
    }
    return steps_->strike(action, attacker, target, 0);
}

bool DoAttackV2::canStrike(const Piece& attacker, const Piece& target) const {
    return !attacker->isDead() && !target->isDead() && match_->isOnBoard(attacker) &&
           match_->isOnBoard(target);
}

}  // namespace quill
