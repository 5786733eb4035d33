/*
 * Tells whose eyes the match is seen through: player1 in a replay, otherwise the user of the seat.
 */
#include "core/game/gameplay/player/CurrentPlayer.h"

#include "core/game/match/Match.h"
#include "core/game/match/MatchModel.h"
#include "core/game/outside/Seat.h"
#include "core/game/replays/ReplayStrategy.h"

namespace client {

INJECTABLE(CurrentPlayer)

std::string CurrentPlayer::id() const {
    // A replay needs a current match by now, since it is dereferenced here.
    return replay_->isReplay() ? match_->current()->player1 : seat_->userId();
}

std::string CurrentPlayer::getName() const {
    const std::string name = seat_->userName();
    return name.empty() ? "You" : name;
}

}  // namespace client
