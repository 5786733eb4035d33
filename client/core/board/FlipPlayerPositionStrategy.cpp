#include "client/core/board/FlipPlayerPositionStrategy.h"

#include "rules/match/CurrentPlayer.h"
#include "rules/match/Match.h"
#include "rules/match/MatchModel.h"

namespace quill {

INJECTABLE(FlipPlayerPositionStrategy)

bool FlipPlayerPositionStrategy::doFlip() const {
    const Match* match = match_->current();
    return match && match->player1 != player_->id();
}

}  // namespace quill
