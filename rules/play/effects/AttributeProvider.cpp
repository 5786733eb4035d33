/*
 * Works out the current and next-turn attributes of pieces by adding effects to the numbers of
 * their definitions. Most go through value() or nextTurnValue(), which take the definition's field
 * as a member pointer and the effect's kind as a string; movement, attack damage, armour and
 * resistance add steps of their own. Cards are handled apart, from a definition and the card's
 * modifiers. No result is kept here, so each call reads the effects anew.
 */
#include "rules/play/effects/AttributeProvider.h"

#include <algorithm>

#include "platform/data/Numbers.h"
#include "rules/play/effects/CardCost.h"
#include "rules/play/effects/CombatActionModel.h"
#include "rules/play/effects/PlayerEffectsProvider.h"
#include "rules/state/cards/PlayerSpell.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

INJECTABLE(AttributeProvider)

using platform::toInt32;

std::int32_t AttributeProvider::cost(const Spell& spell, const PlayerSpell* card,
                                     std::string_view owner) const {
    return cost_->get(spell, card, owner);
}

std::int32_t AttributeProvider::cardHp(const ICombatObject& definition,
                                       const PlayerSpell& card) const {
    // The cast gives null for anything but a unit, and the card's gain is then left out: with
    // health 5 and a gain of 2, a unit shows 7 and a building 5.
    const bool isUnit = dynamic_cast<const Unit*>(&definition);
    return toInt32(definition.health + (isUnit ? card.mod("gain_health") : 0));
}

std::int32_t AttributeProvider::cardAttack(const ICombatObject& definition,
                                           const PlayerSpell& card) const {
    const bool isUnit = dynamic_cast<const Unit*>(&definition);
    // Starting from a double keeps the sum of the two damages from overflowing 32 bits before the
    // conversion.
    return toInt32(double(definition.physical_damage) + definition.magic_damage +
                   (isUnit ? card.mod("gain_attack") : 0));
}

std::int32_t AttributeProvider::base(const Piece& piece, Attribute attribute) const {
    return content_->definition(piece).*attribute;
}

std::int32_t AttributeProvider::value(const Piece& piece, Attribute attribute,
                                      std::string_view kind, EffectFilter filter) const {
    return toInt32(base(piece, attribute) + effects_->getEffects(piece, kind, filter));
}

std::int32_t AttributeProvider::nextTurnValue(const Piece& piece, Attribute attribute,
                                              std::string_view kind) const {
    return toInt32(base(piece, attribute) + effects_->getEffectsNextTurn(piece, kind));
}

std::int32_t AttributeProvider::range(const Piece& piece) const {
    // However much range is lost, 1 remains: a range of 2 with an effect of -3 gives 1.
    return std::max(1, value(piece, &ICombatObject::max_range, "range"));
}

std::int32_t AttributeProvider::nextTurnRange(const Piece& piece) const {
    return nextTurnValue(piece, &ICombatObject::max_range, "range");
}

std::int32_t AttributeProvider::minRange(const Piece& piece) const {
    // Only a loss of range brings the nearest tiles closer.
    const std::int32_t change = std::min(0, toInt32(effects_->getEffects(piece, "range")));
    // With a minimum of 2, a change of -1 gives 1 and a change of -3 gives 0, while a gain of
    // range counts as 0 and leaves it at 2.
    return std::max(0, toInt32(double(base(piece, &ICombatObject::min_range)) + change));
}

std::int32_t AttributeProvider::baseMovement(const ICombatObject& definition) const {
    const auto* unit = dynamic_cast<const Unit*>(&definition);
    return unit ? unit->movement : 0;
}

std::int32_t AttributeProvider::movement(const Piece& piece) const {
    const Unit* unit = content_->unit(piece);
    if (!unit) return 0;
    const std::int32_t full = toInt32(unit->movement + effects_->getEffects(piece, "movement"));
    // A negative total becomes 0 before the cap is applied, so slowing effects can't yield a
    // negative movement.
    return capped(std::max(0, full), piece);
}

std::int32_t AttributeProvider::capped(std::int32_t movement, const Piece& piece) const {
    std::int32_t cap = content_->number("maxMovement");
    // A "maxMovement" of 0 means no cap at all, and then the players' speed limits aren't looked
    // at either.
    if (cap == 0) return movement;
    if (!playerEffects_->isAnywhere("speed_limit")) return std::min(movement, cap);
    // A limit that one player sets slows the pieces of both.
    for (const std::string& player : {piece->owner(), match_->getCurrentOpponent(piece->owner())}) {
        const std::int32_t limit = toInt32(playerEffects_->get(player, "speed_limit"));
        // Zero stands for no limit from this player; otherwise the lowest wins. A cap of 6 with
        // limits of 0 and 2 becomes 2.
        if (limit != 0) cap = std::min(cap, limit);
    }
    return std::min(movement, cap);
}

std::int32_t AttributeProvider::nextTurnMovement(const Piece& piece) const {
    const Unit* unit = content_->unit(piece);
    if (!unit) return 0;
    const double change = effects_->getEffectsNextTurn(piece, "movement");
    return std::max(content_->number("minMovement"), toInt32(unit->movement + change));
}

std::int32_t AttributeProvider::rampage(const Piece& piece) const {
    // Grants one extra action once the piece has an action counted. Both attackCount() and
    // movementCount() add it.
    return effects_->has(piece, "rampage") && actions_->getActionCount(piece->id()) > 0 ? 1 : 0;
}

bool AttributeProvider::hasJustArrived(const Piece& piece) const {
    return effects_->has(piece, "summon_sick_attack") && !effects_->has(piece, "haste");
}

std::int32_t AttributeProvider::attackCount(const Piece& piece) const {
    // Returning here also leaves out the rampage bonus, so a piece that has just arrived has no
    // attacks whatever its effects.
    if (hasJustArrived(piece)) return 0;
    return value(piece, &ICombatObject::action_count, "attack_count", EffectFilter::BASIC) +
           rampage(piece);
}

std::int32_t AttributeProvider::movementCount(const Piece& piece) const {
    const std::int32_t count = value(piece, &ICombatObject::movement_count, "movement_count");
    // The floor comes after the bonus: a count of -1 with rampage gives 0, and so does -2.
    return std::max(0, count + rampage(piece));
}

std::int32_t AttributeProvider::nextTurnMoveCount(const Piece& piece) const {
    return std::max(0, nextTurnValue(piece, &ICombatObject::movement_count, "movement_count"));
}

std::int32_t AttributeProvider::multiplied(std::int32_t value, const Piece& piece,
                                           std::string_view kind) const {
    // The effect is a fraction of the value on top of it: 4 with 0.5 gives 6, 4 with -1 gives 0,
    // and no effect leaves 4.
    return toInt32(value + value * effects_->getEffects(piece, kind));
}

std::int32_t AttributeProvider::armor(const Piece& piece) const {
    // Flat changes come before the multiplier, so they are multiplied too: armour 2 with a gain of
    // 2 and a multiplier of 0.5 gives 6, not 5. resist() works the same way.
    return multiplied(value(piece, &ICombatObject::armor, "armor"), piece, "armor_multi");
}

std::int32_t AttributeProvider::resist(const Piece& piece) const {
    return multiplied(value(piece, &ICombatObject::resist, "resist"), piece, "resist_multi");
}

std::int32_t AttributeProvider::maxHealth(const Piece& piece) const {
    return value(piece, &ICombatObject::health, "max_health");
}

std::int32_t AttributeProvider::maxArmor(const Piece& piece) const {
    return value(piece, &ICombatObject::armorV2, "armorV2", EffectFilter::NO_AURA);
}

std::int32_t AttributeProvider::attackDamage(const Piece& piece) const {
    double damage = double(base(piece, &ICombatObject::physical_damage)) +
                    base(piece, &ICombatObject::magic_damage);
    // This effect shuts out losses as well as gains, leaving the definition's physical and magic
    // damage.
    if (!effects_->has(piece, "noAttackBuff")) {
        damage += effects_->getEffects(piece, "damage");
        // The share is taken of the damage after flat changes: 3 with a gain of 1 and an "attack"
        // of 0.5 gives 4 + 2 = 6. The order matters, since the other way round it would be 5.5.
        // Conversion to a whole number waits until the end, so no fraction is lost in between.
        damage += damage * effects_->getEffects(piece, "attack", EffectFilter::BASIC);
    }
    return toInt32(damage);
}

}  // namespace quill
