/*
 * Keeps the end of a turn as a moment on the clock. During a rest now() stands still, so the time
 * left does too.
 */
#include "server/matches/TurnClock.h"

#include <algorithm>
#include <cmath>

#include "platform/tween/Clock.h"

namespace server {

namespace {

constexpr double SECONDS_A_TURN = 75;
constexpr double WITHOUT_CLOCK = 24 * 3600;

}  // namespace

double TurnClock::now() const { return restsSince_.value_or(clock_.seconds()); }

void TurnClock::start() { endsAt_ = now() + (isHurried_ ? SECONDS_A_TURN : WITHOUT_CLOCK); }

void TurnClock::goOn() {
    // Has to come before the reset, while now() still gives the beginning of the rest: resting at
    // 100 and going on at 130 moves the end by 30.
    endsAt_ += clock_.seconds() - now();
    restsSince_.reset();
}

std::int32_t TurnClock::secondsLeft() const {
    return std::max(1, static_cast<std::int32_t>(std::ceil(-overdue())));
}

double TurnClock::overdue() const { return now() - endsAt_; }

}  // namespace server
