/*
 * Judges a single card against a deck's factions and mode, without any state of its own.
 */
#include "economy/DeckRules.h"

#include <algorithm>

#include "economy/Card.h"
#include "rules/state/cards/Spell.h"

namespace quill::DeckRules {

namespace {
constexpr std::int32_t COST_OF_NO_DECK = 999;  // of cards that only other cards bring
constexpr std::string_view OLD_SET = "legacy";
}  // namespace

bool fits(const Spell& card, const Card* row, const std::vector<std::string>& teams,
          bool isStandardMode) {
    // A card without a team goes with all factions.
    if (!card.team.empty() && !std::ranges::count(teams, card.team)) return false;
    // Outside standard mode neither a missing row nor the old set matters.
    if (isStandardMode && (!row || row->set == OLD_SET)) return false;
    return card.cost < COST_OF_NO_DECK;
}

bool isTooProud(const Spell& card, const std::vector<std::string>& teams) {
    return card.mono_faction && teams.size() > 1;
}

}  // namespace quill::DeckRules
