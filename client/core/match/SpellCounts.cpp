#include "client/core/match/SpellCounts.h"

#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/outside/Seat.h"

namespace quill {

INJECTABLE(SpellsInDeckCountStrategy)
INJECTABLE(SpellsInHandCountStrategy)

std::int32_t SpellsInDeckCountStrategy::get(std::string_view owner) const {
    const MatchData* state = match_->matchData();
    if (!state) return 0;
    constexpr std::int32_t FULL_DECK = 40;
    const bool isUnknown = owner == seat_->userId() && !match_->getDeck(owner);
    return isUnknown ? FULL_DECK : state->getDeckCount(owner);
}

std::int32_t SpellsInHandCountStrategy::get(std::string_view owner) const {
    const MatchData* state = match_->matchData();
    if (!state) return 0;
    // No hand yet: while an opponent is looked for, or before the local player's has come.
    const bool isUnknown = owner == MatchModel::MATCHMAKING ||
                           (owner == seat_->userId() && !match_->getPlayerSpells(owner));
    return isUnknown ? content_->number("spellHandStartPlayer2") : state->getSpellHandCount(owner);
}

}  // namespace quill
