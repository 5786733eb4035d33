/*
 * Reads a player's draw points from the match state and converts them to cards.
 */
#include "rules/hand/DrawCountStrategy.h"

#include <cmath>

#include "rules/match/Match.h"
#include "rules/match/MatchData.h"
#include "rules/match/MatchModel.h"

namespace quill {

INJECTABLE(DrawCountStrategy)

std::int32_t DrawCountStrategy::get(std::string_view userId) const {
    // Rounds down, not towards zero: 300 points give 2 cards, and -30 give -1 where a whole-number
    // division would give 0.
    return std::int32_t(std::floor(double(getDrawValue(userId)) / POINTS_PER_CARD));
}

std::int32_t DrawCountStrategy::getDrawValue(std::string_view userId) const {
    const MatchData* state = match_->matchData();
    if (!state) return 0;
    if (userId == match_->current()->player1) return state->player1_draw;
    return userId == match_->current()->player2 ? state->player2_draw : 0;
}

}  // namespace quill
