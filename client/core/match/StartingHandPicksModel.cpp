#include "client/core/match/StartingHandPicksModel.h"

#include <cmath>

#include "client/framework/sockets/SocketService.h"
#include "platform/tween/Clock.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(StartingHandPicksModel)

void StartingHandPicksModel::postConstruct() {
    socket_->addListener(life_, this, &StartingHandPicksModel::begin);
}

void StartingHandPicksModel::begin(const wire::PicksTimer& timer) {
    if (timer.matchId.empty() || timer.matchId != match_->currentId()) return;
    matchId_ = timer.matchId;
    expireTime_ = clock_->seconds() + timer.turnExpiresIn;
}

std::optional<std::int32_t> StartingHandPicksModel::secondsRemaining() const {
    if (matchId_.empty() || matchId_ != match_->currentId()) return {};
    return std::int32_t(std::ceil(expireTime_ - clock_->seconds()));
}

}  // namespace quill
