#include "server/matches/TurnClock.h"

#include <algorithm>
#include <cmath>

#include "platform/tween/Clock.h"

namespace server {

namespace {

constexpr double SECONDS_A_TURN = 75;
constexpr double WITHOUT_CLOCK = 24 * 3600;

}  // namespace

void TurnClock::start() {
    endsAt_ = clock_.seconds() + (isHurried_ ? SECONDS_A_TURN : WITHOUT_CLOCK);
}

std::int32_t TurnClock::secondsLeft() const {
    return std::max(1, static_cast<std::int32_t>(std::ceil(-overdue())));
}

double TurnClock::overdue() const { return clock_.seconds() - endsAt_; }

}  // namespace server
