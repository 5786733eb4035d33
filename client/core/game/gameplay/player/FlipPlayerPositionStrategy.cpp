/*
 * Flips the board when a match is current and the player is not its player1.
 */
#include "core/game/gameplay/player/FlipPlayerPositionStrategy.h"

#include "core/game/gameplay/player/CurrentPlayer.h"
#include "core/game/match/Match.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(FlipPlayerPositionStrategy)

bool FlipPlayerPositionStrategy::doFlip() const {
    const Match* match = match_->current();
    // In a replay id() is player1, so this gives false.
    return match && match->player1 != player_->id();
}

}  // namespace client
