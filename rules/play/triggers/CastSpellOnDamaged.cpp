/*
 * Turns the damage of a finished strike into casts, by the attacker or by those it hit. Each path
 * reads effect lists from the pieces, fills a cast group and awaits it. execute() finishes the
 * casts on the damaged before it looks at combos, so the combos are read from the attacker as
 * those casts have left it.
 */
#include "rules/play/triggers/CastSpellOnDamaged.h"

#include <algorithm>

#include "platform/data/Numbers.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/triggers/ActivateEventSpells.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(CastSpellOnDamaged)

Chain<> CastSpellOnDamaged::onAttacker(Strike strike) {
    const Piece attacker = strike.striking;
    if (attacker->isBuilding()) co_return;
    std::vector<std::string> cards;
    // The cards of all victims go into one list, and the group merges equal ones: two victims with
    // the same card give one cast of multiplier 2. They are cast in the name of the attacker's
    // owner.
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

Chain<> CastSpellOnDamaged::onSelfAfterAttack(Strike strike) {
    const CastGroup group = casts_->getGroup();
    for (const Piece& victim : strike.damage->pieces()) {
        // Added victim by victim, so that equal cards stay separate casts, each aimed at its own
        // victim.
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
        // A hit that did no damage sets nothing off, and a piece that has left the board can't be
        // aimed at.
        if (hit.damage <= 0 || !match_->isOnBoard(hit.piece)) continue;
        group->addFromEffectList(strike.striking->owner(), cards, hit.piece);
    }
    co_await casts_->executeAndRelease(group);
}

// Older content casts them with every hit instead, as CastSpellOnHit says.
Chain<> CastSpellOnDamaged::combos(Strike strike) {
    if (!content_->flag("alwaysCombo")) co_return;
    // One damaging hit on any piece is enough; the combos come once for the strike, not once for
    // each hit.
    const bool hasDamaged = std::ranges::any_of(
        strike.damage->all(), [](const DamageInstance& hit) { return hit.damage > 0; });
    if (!hasDamaged) co_return;
    const Piece attacker = strike.striking;
    // An "extraCombo" of 2 gives 3 times. That is the strength of one cast, not three casts: a
    // card listed twice among the "combo" effects comes to 2 * 3 = 6.
    const std::int32_t times =
        1 + platform::toInt32(effects_->getEffects(attacker, "extraCombo", EffectFilter::NO_AURA));
    const CastGroup group = casts_->getGroup();
    const ICombatObject& definition = content_->definition(attacker);
    if (!definition.combo.empty()) {
        const Piece& aim = definition.comboTarget == "enemy" ? strike.struck : attacker;
        group->add(attacker->owner(), definition.combo, times, aim, attacker);
    }
    group->addFromEffectList(
        attacker->owner(),
        effects_->getEffectsWithStringValues(attacker, "combo", EffectFilter::NO_AURA), attacker,
        attacker, times);
    co_await casts_->executeAndRelease(group);
}

}  // namespace quill
