/*
 * Changes the draw points of one player in the match data, and does nothing without that data.
 */
#include "rules/state/match/AdjustDrawCount.h"

#include "platform/data/Numbers.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(AdjustDrawCount)

void AdjustDrawCount::execute(std::string_view userId, std::int32_t amount) {
    MatchData* state = match_->matchData();
    if (!state) return;
    const bool isFirst = userId == match_->current()->player1;
    // Any id but that of player 1 counts as player 2.
    std::int32_t& points = isFirst ? state->player1_draw : state->player2_draw;
    // Adding as double keeps the sum from overflowing before it is converted.
    points = platform::toInt32(double(points) + amount);
}

}  // namespace quill
