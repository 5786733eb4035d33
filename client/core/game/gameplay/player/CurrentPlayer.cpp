#include "core/game/gameplay/player/CurrentPlayer.h"

#include "core/game/match/Match.h"
#include "core/game/match/MatchModel.h"
#include "core/game/replays/ReplayStrategy.h"
#include "core/user/User.h"

namespace client {

INJECTABLE(CurrentPlayer)

std::string CurrentPlayer::id() const {
    return replay_->isReplay() ? match_->current()->player1 : user_->userId();
}

std::string CurrentPlayer::getName() const {
    const std::string name = user_->userName();
    return name.empty() ? "You" : name;
}

}  // namespace client
