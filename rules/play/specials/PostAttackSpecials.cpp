/*
 * Runs what follows a strike, one step after the other, for the attack and for the counterattack.
 * PostAttackSpecials sets the order and awaits each chain before it starts the next, so a later
 * step sees the board as the earlier ones left it. The steps share the strike and its damage
 * group: Lifesteal sums the hits, while CastSpellOnDamaged gathers cards into a cast group and
 * releases it. The attacker's charges go last, after the steps that read its effects.
 */
#include "rules/play/specials/PostAttackSpecials.h"

#include <algorithm>

#include "platform/data/Numbers.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/effects/ChangeHealth.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/hand/PayInCoins.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/show/MatchSounds.h"
#include "rules/play/triggers/ActivateEventSpells.h"
#include "rules/play/triggers/CastSpellOnHit.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

/// Casts what follows from damage that a strike has done.
class CastSpellOnDamaged {
public:
    /// What the attacker casts on everybody whom it has damaged, and perhaps its combos.
    Chain<> execute(Strike strike);
    /// What the damaged turn against their attacker.
    Chain<> onAttacker(Strike strike);
    /// What the damaged cast on themselves.
    Chain<> onSelfAfterAttack(Strike strike);

private:
    Chain<> onDamaged(Strike strike);
    Chain<> combos(Strike strike);

    Inject<ActivateEventSpells> casts_;
    Inject<EffectsProvider> effects_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
};

INJECTABLE(CastSpellOnDamaged)

Chain<> CastSpellOnDamaged::onAttacker(Strike strike) {
    // This copy keeps the attacker at hand for the cast after the loop.
    const Piece attacker = strike.striking;
    if (attacker->isBuilding()) co_return;
    std::vector<std::string> cards;
    // The cards of the victims go into one list, so they are cast as a single group. The
    // attacker's owner casts them and the attacker is the target.
    for (const Piece& victim : strike.damage->pieces()) {
        const auto more = effects_->getEffectsWithStringValues(victim, "castSpellOnAttacker",
                                                               EffectFilter::NO_AURA);
        cards.insert(cards.end(), more.begin(), more.end());
    }
    if (cards.empty()) co_return;
    const CastGroup group = casts_->getGroup();
    group->addFromEffectList(attacker->owner(), cards, attacker);
    co_await casts_->executeAndRelease(group);
}

// Here the victims' own owners cast, each victim on itself. The group is released even when nobody
// added a card.
Chain<> CastSpellOnDamaged::onSelfAfterAttack(Strike strike) {
    const CastGroup group = casts_->getGroup();
    for (const Piece& victim : strike.damage->pieces()) {
        group->addFromEffectList(
            victim->owner(),
            effects_->getEffectsWithStringValues(victim, "castSpellOnSelfAfterAttack"), victim);
    }
    co_await casts_->executeAndRelease(group);
}

Chain<> CastSpellOnDamaged::execute(Strike strike) {
    co_await onDamaged(strike);
    co_await combos(strike);
}

Chain<> CastSpellOnDamaged::onDamaged(Strike strike) {
    const auto cards = effects_->getEffectsWithStringValues(strike.striking, "castSpellOnDamaged",
                                                            EffectFilter::NO_AURA);
    if (cards.empty()) co_return;
    const CastGroup group = casts_->getGroup();
    for (const DamageInstance& hit : strike.damage->all()) {
        // A hit that did no damage casts nothing, nor does one on a piece that has left the board,
        // as earlier casts may have caused.
        if (hit.damage <= 0 || !match_->isOnBoard(hit.piece)) continue;
        group->addFromEffectList(strike.striking->owner(), cards, hit.piece);
    }
    co_await casts_->executeAndRelease(group);
}

// Older content casts them with every hit instead, as CastSpellOnHit says.
Chain<> CastSpellOnDamaged::combos(Strike strike) {
    // Without this flag the combos are left to CastSpellOnHit; casting them here as well would
    // double them.
    if (!content_->flag("alwaysCombo")) co_return;
    const bool hasDamaged = std::ranges::any_of(
        strike.damage->all(), [](const DamageInstance& hit) { return hit.damage > 0; });
    if (!hasDamaged) co_return;
    const Piece attacker = strike.striking;
    // The combo itself counts as one, so an extraCombo of 2 casts it three times.
    const std::int32_t times =
        1 + platform::toInt32(effects_->getEffects(attacker, "extraCombo", EffectFilter::NO_AURA));
    const CastGroup group = casts_->getGroup();
    const ICombatObject& definition = content_->definition(attacker);
    if (!definition.combo.empty()) {
        // Only "enemy" aims at the struck piece; any other value aims at the attacker.
        const Piece& aim = definition.comboTarget == "enemy" ? strike.struck : attacker;
        group->add(attacker->owner(), definition.combo, times, aim, attacker);
    }
    // Combos gained through effects join the same group and repeat as often as the attacker's own,
    // but always aim at the attacker.
    group->addFromEffectList(
        attacker->owner(),
        effects_->getEffectsWithStringValues(attacker, "combo", EffectFilter::NO_AURA), attacker,
        attacker, times);
    co_await casts_->executeAndRelease(group);
}

/// Heals an attacker by what its strike has taken from others.
class Lifesteal {
public:
    Chain<> execute(Strike strike);

private:
    std::int32_t stolen(const Strike& strike) const;

    Inject<AttributeProvider> attributes_;
    Inject<ChangeHealth> health_;
    Inject<CombatAnimator> animator_;
    Inject<MatchContent> content_;
    Inject<MatchSounds> sounds_;
};

INJECTABLE(Lifesteal)

Chain<> Lifesteal::execute(Strike strike) {
    const Piece healed = strike.striking;
    std::int32_t amount = stolen(strike);
    if (amount == 0) co_return;
    // Heard before the amount is limited, so it plays even for an attacker at full health.
    sounds_->play("impact_heal");
    // Healing stops at the maximum: 5 stolen with health 8 of 10 heals 2.
    amount = std::min(amount, attributes_->maxHealth(healed) - healed->health());
    if (amount == 0) co_return;
    const auto heal = std::make_shared<DamageGroup>();
    heal->add(healed, amount);
    // The numbers come first and the health changes when they are over. Both use the amount worked
    // out before the wait.
    co_await animator_->numbers(heal, "heal");
    health_->execute(healed, amount);
}

std::int32_t Lifesteal::stolen(const Strike& strike) const {
    // A dead attacker steals nothing, so lifesteal can't bring it back.
    if (strike.striking->isDead() || !content_->definition(strike.striking).lifesteal) return 0;
    std::int32_t sum = 0;
    for (const DamageInstance& hit : strike.damage->all()) {
        // Damage beyond what the piece had doesn't count: a hit of 9 on health 4 and armor 1 adds
        // 5. The values from before the hit are needed, since the piece has already lost them.
        sum += std::min(hit.damage, hit.originalHealth + hit.originalArmor);
    }
    return sum;
}

INJECTABLE(PostAttackSpecials)

Chain<> PostAttackSpecials::attackSpecials(Strike strike) {
    // Comes first in both sequences, before any special looks at the pieces.
    effectsManager_->checkResolve();
    co_await lifesteal_->execute(strike);
    co_await goldOnHit(strike);
    co_await castOnDamaged_->onAttacker(strike);
    co_await castOnDamaged_->onSelfAfterAttack(strike);
    co_await castOnHit_->execute(strike);
    co_await castOnDamaged_->execute(strike);
    // Must stay last, because the casts above still read the attacker's effects, and a charge used
    // by this strike would otherwise be gone too early.
    removeEffectCharges(strike.striking);
}

// A counterattack gives no gold, sets off neither on-hit casts nor the victims' cards, and uses up
// no charges.
Chain<> PostAttackSpecials::counterSpecials(Strike strike) {
    effectsManager_->checkResolve();
    co_await lifesteal_->execute(strike);
    co_await castOnDamaged_->execute(strike);
}

Chain<> PostAttackSpecials::goldOnHit(Strike strike) {
    const double gold = effects_->getEffects(strike.striking, "goldOnHitEnemy");
    co_await coins_->execute({.owner = strike.striking->owner(),
                              .amount = platform::toInt32(gold),
                              .from = strike.striking});
}

void PostAttackSpecials::removeEffectCharges(const Piece& attacker) {
    // The list is taken once, before anything is removed, so the kinds below are all matched
    // against the same effects.
    const PieceEffects charged = attacker->getAllEffectInstancesWithCharges();
    if (charged.empty()) return;
    for (const char* kind : {"damage", "attack", "knockback", "castOnKill", "onHitOnTarget"}) {
        effectsManager_->removeForEffectStr(attacker, kind, &charged);
    }
}

}  // namespace quill
