/*
 * Tells whether a piece meets the conditions that a card sets for its targets. Each condition is a
 * text: either a fixed word, looked up in a table of small tests, or a word with parameters after
 * a bar, which is taken apart here. All conditions of a list must hold. The caster matters to the
 * tests that look for friendly units around the piece; the others ignore it.
 */
#include "rules/play/targets/SpellTargetFilters.h"

#include <algorithm>

#include "base/Split.h"
#include "platform/data/Numbers.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/effects/CombatActionModel.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/effects/FrozenStrategy.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/Building.h"
#include "rules/state/pieces/RangeStrategy.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

INJECTABLE(SpellTargetFilters)

struct SpellTargetFilters::Word {
    using Passes = bool (*)(const SpellTargetFilters&, const Piece&, std::string_view caster);

    std::string_view filter;
    // Gets the whole rule object, through which a test without captures reaches the injected
    // providers.
    Passes passes;
};

// Words are matched in full, so order doesn't matter. "melee" shuts out buildings, yet "ranged"
// doesn't, so a building may be ranged or neither. "summoned" takes whatever isn't a main base.
const SpellTargetFilters::Word SpellTargetFilters::WORDS[] = {
    {"ranged", [](auto& rules, auto& piece, auto) { return rules.isRanged(piece); }},
    {"melee",
     [](auto& rules, auto& piece, auto) { return !piece->isBuilding() && !rules.isRanged(piece); }},
    {"attackNotUsed",
     [](auto& rules, auto& piece, auto) { return !rules.actions_->getActionCount(piece->id()); }},
    {"moveNotUsed",
     [](auto& rules, auto& piece, auto) { return !rules.actions_->getMovedCount(piece->id()); }},
    {"summoned",
     [](auto& rules, auto& piece, auto) { return !rules.content_->definition(piece).main_base; }},
    {"meleeCast",
     [](auto& rules, auto& piece, auto caster) { return rules.hasFriendInReach(piece, caster); }},
    {"stealthed",
     [](auto& rules, auto& piece, auto) { return rules.effects_->has(piece, "stealth2"); }},
    {"unstealthed",
     [](auto& rules, auto& piece, auto) { return !rules.effects_->has(piece, "stealth2"); }},
    {"awaken",
     [](auto& rules, auto& piece, auto) {
         // A piece that is no unit gives null here and fails the condition.
         const Unit* unit = rules.content_->unit(piece);
         return unit && !unit->awaken.empty();
     }},
    {"surround", [](auto& rules, auto& piece,
                    auto caster) { return rules.countUnitsAround(piece, caster) >= 3; }},
    {"flank", [](auto& rules, auto& piece,
                 auto caster) { return rules.countUnitsAround(piece, caster) >= 2; }},
    {"damaged", [](auto& rules, auto& piece,
                   auto) { return piece->health() < rules.attributes_->maxHealth(piece); }},
    {"frozen", [](auto&, auto& piece, auto) { return FrozenStrategy::isFrozen(piece); }},
    {"obstacle",
     [](auto& rules, auto& piece, auto) {
         // The cast yields null for a definition that isn't a building, so units fail instead of
         // throwing.
         const auto* building = dynamic_cast<const Building*>(&rules.content_->definition(piece));
         return building && building->isObstacle;
     }},
    {"knockback", [](auto& rules, auto& piece,
                     auto) { return rules.effects_->getEffects(piece, "knockback") > 0; }},
    {"hasInitiative", [](auto& rules, auto& piece,
                         auto) { return !rules.content_->definition(piece).initiatives.empty(); }},
};

bool SpellTargetFilters::pass(const Piece& piece, const std::vector<std::string>& filters,
                              std::string_view caster) const {
    // An empty list sets no condition, so every piece passes.
    return std::ranges::all_of(
        filters, [&](const std::string& filter) { return passes(piece, filter, caster); });
}

bool SpellTargetFilters::passes(const Piece& piece, std::string_view filter,
                                std::string_view caster) const {
    const auto* word = std::ranges::find(WORDS, filter, &Word::filter);
    if (word != std::end(WORDS)) return word->passes(*this, piece, caster);
    // "word|part:part:..."
    const std::size_t bar = filter.find('|');
    // A word that is neither in the table nor followed by parameters doesn't restrict anything.
    if (bar == filter.npos) return true;
    // "stat|health:max:3" becomes "health", "max" and "3".
    const auto parts = split(filter.substr(bar + 1), ':');
    if (filter.starts_with("stat")) return passesStat(piece, parts);
    if (filter.starts_with("creatureType")) return isOfCreatureType(piece, parts);
    // An unknown word with parameters passes too; "notCreatureType" fails as soon as one of its
    // types fits.
    return !filter.starts_with("notCreatureType") || !isOfCreatureType(piece, parts);
}

bool SpellTargetFilters::isRanged(const Piece& piece) const {
    // Goes by the card's definition, whereas the "range" of a stat condition asks the attributes
    // for the piece's value.
    return content_->definition(piece).max_range > 1;
}

bool SpellTargetFilters::hasFriendInReach(const Piece& piece, std::string_view caster) const {
    // With the flag set, units in stealth don't count as friends in reach.
    const bool hiddenCount = !content_->flag("noFocusFromStealth");
    return std::ranges::any_of(match_->boardUnits(), [&](const Piece& unit) {
        return unit != piece && !unit->isDead() && unit->owner() == caster &&
               RangeStrategy::getRangeDistance(unit, piece) <= 1 &&
               (hiddenCount || !effects_->has(unit, "stealth2"));
    });
}

/// The caster's living units beside the piece, and the piece itself if it is one.
std::int32_t SpellTargetFilters::countUnitsAround(const Piece& piece,
                                                  std::string_view caster) const {
    // Since the piece may count itself, "flank" with its 2 needs one neighbour for a unit of the
    // caster but two for an enemy; "surround" with its 3 needs two or three. Stealth makes no
    // difference here.
    return static_cast<std::int32_t>(
        std::ranges::count_if(match_->boardUnits(), [&](const Piece& unit) {
            return !unit->isDead() && unit->owner() == caster &&
                   RangeStrategy::getRangeDistance(unit, piece) <= 1;
        }));
}

std::int32_t SpellTargetFilters::stat(const Piece& piece, std::string_view name) const {
    if (name == "move") return attributes_->movement(piece);
    if (name == "attack") return attributes_->attackDisplay(piece);
    if (name == "range") return attributes_->range(piece);
    if (name == "maxHealth") return attributes_->maxHealth(piece);
    // An unknown name counts as 0, so it meets "max:3" but not "min:3".
    return name == "health" ? piece->health() : 0;
}

/// The name of a value, "max" for at most or any other word for at least, and a number.
bool SpellTargetFilters::passesStat(const Piece& piece,
                                    const std::vector<std::string>& condition) const {
    // An incomplete condition lets the piece pass, and the accesses below need all three parts.
    if (condition.size() < 3) return true;
    const std::int32_t value = stat(piece, condition[0]);
    const std::int32_t bound = platform::toInt32(condition[2]);
    // The bound itself passes both ways: a value of 3 meets "max:3" as well as "min:3".
    return condition[1] == "max" ? value <= bound : value >= bound;
}

bool SpellTargetFilters::isOfCreatureType(const Piece& piece,
                                          const std::vector<std::string>& types) const {
    // One fitting type is enough, so several types after the bar mean "or".
    return std::ranges::any_of(
        types, [&](const std::string& type) { return content_->isOfType(piece, type); });
}

}  // namespace quill
