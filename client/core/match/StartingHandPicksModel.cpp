#include "client/core/match/StartingHandPicksModel.h"

#include <cmath>

#include "base/ServerLoaded.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/Json.h"
#include "platform/tween/Clock.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(StartingHandPicksModel)

using platform::member;

void StartingHandPicksModel::postConstruct() {
    socket_->addListener("startPicksBeginTimer", life_, this, &StartingHandPicksModel::begin);
}

void StartingHandPicksModel::begin(const platform::Message& message) {
    const std::string id = toPlainText(member(*message, "matchId"));
    if (id.empty() || id != match_->currentId()) return;
    matchId_ = id;
    expireTime_ = clock_->seconds() + toWhole(member(*message, "turnExpiresIn"));
}

std::optional<std::int32_t> StartingHandPicksModel::secondsRemaining() const {
    if (matchId_.empty() || matchId_ != match_->currentId()) return {};
    return std::int32_t(std::ceil(expireTime_ - clock_->seconds()));
}

}  // namespace quill
