/*
 * Gathers the cards that an attacker's effects and definition call for around an attack, and casts
 * them through ExecuteSpellsFromList. beforeAttack deals with traps and "beforeHit"; execute comes
 * after the strike, because its lists depend on whether the target has died. Lists may hold a card
 * several times, which the cast group later turns into a higher multiplier.
 */
#include "rules/play/triggers/CastSpellOnHit.h"

#include "platform/data/Numbers.h"
#include "rules/play/triggers/ActivateEventSpells.h"
#include "rules/play/triggers/SpringTrap.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(CastSpellOnHit)

namespace {

using Cards = std::vector<std::string>;

// `more` must not be the same list as `cards`, as a vector can't insert a range of its own. With
// `times` at zero or below nothing is added.
void append(Cards& cards, const Cards& more, std::int32_t times = 1) {
    for (std::int32_t i = 0; i < times; ++i) cards.insert(cards.end(), more.begin(), more.end());
}

}  // namespace

Chain<> CastSpellOnHit::beforeAttack(Piece attacker, Piece target) {
    if (content_->definition(target).main_base) {
        co_await traps_->execute(target->owner(), "trapOnCastleAttacked", attacker);
    }
    if (!target->isBuilding()) {
        co_await traps_->execute(target->owner(), "trapOnUnitAttacked", target);
    }
    // The list is read after the traps have been awaited, so it follows what they did to the
    // attacker's effects.
    co_await casts_->execute(attacker->owner(), attacker, cards(attacker, "beforeHit"));
}

Chain<> CastSpellOnHit::execute(Strike strike) {
    const Piece& attacker = strike.striking;
    const Piece& target = strike.struck;
    co_await casts_->execute(attacker->owner(), attacker, onAttacker(attacker, target));
    // Built after the casts on the attacker are through, so it sees the target and the effects as
    // they are then. Both lists are cast for the attacker's owner.
    co_await casts_->execute(attacker->owner(), target, onTarget(attacker, target));
}

CastSpellOnHit::Cards CastSpellOnHit::onAttacker(const Piece& attacker, const Piece& target) const {
    Cards list = cards(attacker, "onHit");
    append(list, cards(attacker, "onHitEnemy"));
    if (!combosComeOnDamage()) append(list, combos(attacker));
    if (content_->definition(target).main_base) append(list, cards(attacker, "onHitBase"));
    if (target->isBuilding()) append(list, cards(attacker, "siege"));
    // A surviving building counts here too, but a destroyed one gives neither this nor
    // "castOnKill", which is kept for units.
    if (!target->isDead()) append(list, cards(attacker, "castOnNotKill"));
    if (!target->isBuilding()) {
        append(list, cards(attacker, "onHitUnit"));
        if (target->isDead()) append(list, cards(attacker, "castOnKill"));
    }
    return list;
}

CastSpellOnHit::Cards CastSpellOnHit::onTarget(const Piece& attacker, const Piece& target) const {
    Cards list;
    if (!target->isBuilding()) {
        append(list, cards(attacker, "onHitUnitOnTarget", EffectFilter::ALL));
    }
    append(list, cards(attacker, "onHitOnTarget", EffectFilter::ALL));
    if (!combosComeOnDamage()) append(list, ownCombo(attacker, "enemy"));
    return list;
}

CastSpellOnHit::Cards CastSpellOnHit::combos(const Piece& attacker) const {
    Cards list;
    const Cards given = cards(attacker, "combo");
    if (!given.empty()) append(list, given, comboCount(attacker));
    append(list, ownCombo(attacker, ""));
    return list;
}

CastSpellOnHit::Cards CastSpellOnHit::ownCombo(const Piece& attacker, std::string_view aim) const {
    Cards list;
    const ICombatObject& definition = content_->definition(attacker);
    // The aim has to match exactly. The card is repeated comboCount() times, so a count of 3 ends
    // as one cast of multiplier 3.
    if (!definition.combo.empty() && definition.comboTarget == aim) {
        append(list, {definition.combo}, comboCount(attacker));
    }
    return list;
}

std::int32_t CastSpellOnHit::comboCount(const Piece& attacker) const {
    const double extra = effects_->getEffects(attacker, "extraCombo", EffectFilter::NO_AURA);
    // A negative extra counts as none, so there is at least one combo: -2 gives 1, and 2 gives 3.
    return 1 + std::max(platform::toInt32(extra), 0);
}

CastSpellOnHit::Cards CastSpellOnHit::cards(const Piece& piece, std::string_view kind,
                                            EffectFilter filter) const {
    return effects_->getEffectsWithStringValues(piece, kind, filter);
}

// CastSpellOnDamaged::combos tests the same flag the other way round. The two must stay opposite,
// or a strike would give its combos twice or not at all.
bool CastSpellOnHit::combosComeOnDamage() const { return content_->flag("alwaysCombo"); }

}  // namespace quill
