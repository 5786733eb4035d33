/*
 * Turns a component's value text into a number. getFullActiveValue looks for a formula in
 * FORMULAS, splits the text at that formula's separator and calls its method with the parts, the
 * owner and the target; a text that begins with no formula name is read as a plain number. The
 * methods fetch their operands by place through Terms and mostly rest on countLiving, which reads
 * the units on the board, so the same text can give another result later in the match.
 */
#include "rules/play/spells/SpellBaseDamageStrategy.h"

#include <algorithm>
#include <stdexcept>

#include "base/Split.h"
#include "platform/data/Numbers.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/RangeStrategy.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

INJECTABLE(SpellBaseDamageStrategy)

namespace {

std::int32_t readNumber(const std::string& text) {
    return platform::toInt32(platform::toNumber(text));
}

}  // namespace

// The first whose name begins the text holds.
const SpellBaseDamageStrategy::Formula SpellBaseDamageStrategy::FORMULAS[] = {
    {"byType", '|', &SpellBaseDamageStrategy::byType},
    {"friendly_unit_count", '|', &SpellBaseDamageStrategy::friendlyUnits},
    {"enemy_unit_count", '|', &SpellBaseDamageStrategy::enemyUnits},
    {"meleeCast", '|', &SpellBaseDamageStrategy::adjacentFriends},
    {"value_type_owned", ',', &SpellBaseDamageStrategy::ownUnitsOfType},
    {"value_type_any", ',', &SpellBaseDamageStrategy::allUnitsOfType},
    {"ifHasUnitName", ',', &SpellBaseDamageStrategy::ifHasUnitName},
    {"ifHasUnitType", ',', &SpellBaseDamageStrategy::ifHasUnitType},
};

std::int32_t SpellBaseDamageStrategy::getFullActiveValue(std::string_view owner,
                                                         const SpellComponent& component,
                                                         const Piece& primaryTarget) const {
    const std::string& value = component.getValue();
    if (value.empty()) throw std::runtime_error("Null comp value " + component.name);
    for (const Formula& formula : FORMULAS) {
        // Compares just the beginning, so a name that starts with another one would have to stand
        // before it in the table.
        if (!value.starts_with(formula.name)) continue;
        return (this->*formula.compute)({split(value, formula.separator), owner, primaryTarget});
    }
    return readNumber(value);
}

const std::string& SpellBaseDamageStrategy::Terms::text(std::size_t place) const {
    static const std::string MISSING;
    // A text with too few parts yields the empty string instead of a read past the end. MISSING is
    // static because a reference to it is returned.
    return place < parts.size() ? parts[place] : MISSING;
}

std::int32_t SpellBaseDamageStrategy::Terms::number(std::size_t place) const {
    return readNumber(text(place));
}

// For the castle, another building, a unit.
std::int32_t SpellBaseDamageStrategy::byType(const Terms& terms) const {
    // The numbers share one part, so they are split once more and counted from 0. With
    // "byType|1,2,3" the castle gets 1, another building 2, and a unit or no target 3.
    const Terms values{split(terms.text(1), ','), terms.owner, terms.target};
    if (!terms.target || !terms.target->isBuilding()) return values.number(2);
    return values.number(terms.target->name() == "castle" ? 0 : 1);
}

std::int32_t SpellBaseDamageStrategy::friendlyUnits(const Terms& terms) const {
    const auto isFriend = [&](const Piece& unit) { return unit->owner() == terms.owner; };
    // "friendly_unit_count|1|2" with three living friends gives 1 + 2 * 3 = 7.
    return terms.number(1) + terms.number(2) * countLiving(isFriend);
}

std::int32_t SpellBaseDamageStrategy::enemyUnits(const Terms& terms) const {
    // Everyone but the owner is an enemy here, so units of npc count too.
    const auto isEnemy = [&](const Piece& unit) { return unit->owner() != terms.owner; };
    return terms.number(1) + terms.number(2) * countLiving(isEnemy);
}

std::int32_t SpellBaseDamageStrategy::adjacentFriends(const Terms& terms) const {
    // Without a target nobody is adjacent, and the result is 0.
    return terms.number(1) * countLiving([&](const Piece& unit) {
               return terms.target && unit->owner() == terms.owner &&
                      RangeStrategy::getRangeDistance(unit, terms.target) == 1;
           });
}

std::int32_t SpellBaseDamageStrategy::ownUnitsOfType(const Terms& terms) const {
    // With a factor of 2 and three such units the result is 6.
    return terms.number(2) * countOfType(terms.text(1), terms.owner);
}

std::int32_t SpellBaseDamageStrategy::allUnitsOfType(const Terms& terms) const {
    return terms.number(2) * countOfType(terms.text(1));
}

std::int32_t SpellBaseDamageStrategy::ifHasUnitName(const Terms& terms) const {
    const std::int32_t count = countLiving([&](const Piece& unit) {
        return unit->owner() == terms.owner && unit->name() == terms.text(1);
    });
    // Part 2 applies if the owner has such a unit, part 3 if not; how many there are makes no
    // difference.
    return terms.number(count > 0 ? 2 : 3);
}

std::int32_t SpellBaseDamageStrategy::ifHasUnitType(const Terms& terms) const {
    return terms.number(countOfType(terms.text(1), terms.owner) > 0 ? 2 : 3);
}

std::int32_t SpellBaseDamageStrategy::countOfType(std::string_view creatureType,
                                                  std::string_view owner) const {
    return countLiving([&](const Piece& unit) {
        // An empty owner lets the units of all players through.
        return (owner.empty() || unit->owner() == owner) && content_->isOfType(unit, creatureType);
    });
}

std::int32_t SpellBaseDamageStrategy::countLiving(
    const std::function<bool(const Piece&)>& counts) const {
    return static_cast<std::int32_t>(std::ranges::count_if(
        match_->boardUnits(), [&](const Piece& unit) { return !unit->isDead() && counts(unit); }));
}

}  // namespace quill
