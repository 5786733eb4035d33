#include "client/core/board/FlipPlayerPositionStrategy.h"

#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(FlipPlayerPositionStrategy)

bool FlipPlayerPositionStrategy::doFlip() const {
    const Match* match = match_->current();
    return match && match->player1 != player_->id();
}

}  // namespace quill
