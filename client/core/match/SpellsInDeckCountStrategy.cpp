#include "client/core/match/SpellsInDeckCountStrategy.h"

#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/outside/Seat.h"

namespace quill {

INJECTABLE(SpellsInDeckCountStrategy)

std::int32_t SpellsInDeckCountStrategy::get(std::string_view owner) const {
    const MatchData* state = match_->matchData();
    if (!state) return 0;
    constexpr std::int32_t FULL_DECK = 40;
    const bool isUnknown = owner == seat_->userId() && !match_->getDeck(owner);
    return isUnknown ? FULL_DECK : state->getDeckCount(owner);
}

}  // namespace quill
