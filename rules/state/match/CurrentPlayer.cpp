/*
 * Answers from the seat, except that a replay takes the id from the match.
 */
#include "rules/state/match/CurrentPlayer.h"

#include "rules/state/match/Match.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/ReplayStrategy.h"
#include "rules/state/outside/Seat.h"

namespace quill {

INJECTABLE(CurrentPlayer)

std::string CurrentPlayer::id() const {
    // A replay needs a current match here, while the seat's id does not.
    return replay_->isReplay() ? match_->current()->player1 : seat_->userId();
}

std::string CurrentPlayer::getName() const {
    const std::string name = seat_->userName();
    return name.empty() ? "You" : name;
}

}  // namespace quill
