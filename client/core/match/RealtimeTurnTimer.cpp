/*
 * Keeps an end time for each turn of each match and reports on the clock of the turn in play. Bus
 * events ask for a tick on the next frame. That tick sleeps until the clock is due to be seen, or
 * else repeats after a second and sends CLOCK, with TIME_EXPIRED once nothing is left. Nothing is
 * counted down: the queries and the tick all compare the stored end time with the present.
 */
#include "client/core/match/RealtimeTurnTimer.h"

#include <fmt/core.h>

#include <algorithm>
#include <cmath>

#include "client/controller/StateEvent.h"
#include "platform/tween/Clock.h"
#include "platform/tween/NextFrame.h"
#include "rules/play/orders/TurnBegin.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/InRealtimeMatchStrategy.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/RealtimeEvent.h"
#include "rules/state/match/TurnEvent.h"

namespace quill {

INJECTABLE(RealtimeTurnTimer)

namespace {

constexpr double A_SECOND = 1;
// Seconds left for a turn without an end time. So large a number keeps the clock hidden and
// unexpired without a case of its own.
constexpr double NO_CLOCK = 999999;
// What the other player does may still be on its way.
constexpr double PATIENCE_WITH_OPPONENT = 5;

}  // namespace

void RealtimeTurnTimer::postConstruct() {
    listen(RealtimeEvent::IS_READY, &RealtimeTurnTimer::onReady);
    listen(TurnEvent::SWITCH_END, &RealtimeTurnTimer::tickSoon);
    listen(MatchEvent::RESET, &RealtimeTurnTimer::tickSoon);
    listen(StateEvent::DISPLAYED, &RealtimeTurnTimer::tickSoon);
    listen(RealtimeEvent::RESYNC_COMPLETE, &RealtimeTurnTimer::tick);
}

void RealtimeTurnTimer::tickSoon() { restart(platform::NEXT_FRAME, &RealtimeTurnTimer::tick); }

void RealtimeTurnTimer::setExpires(std::int32_t seconds, std::int32_t forTurn) {
    setExpiresOf(match_->currentId(), seconds, forTurn);
}

void RealtimeTurnTimer::setExpiresOf(const std::string& matchId, std::int32_t seconds,
                                     std::int32_t forTurn) {
    // With the clock at 100, 30 seconds store an end of 130. Zero or less removes the entry, and
    // timeLeft() falls back to NO_CLOCK.
    if (seconds > 0) {
        expireTimes_[{matchId, forTurn}] = clock_->seconds() + seconds;
    } else {
        expireTimes_.erase({matchId, forTurn});
    }
    tickSoon();
}

double RealtimeTurnTimer::timeLeft() const {
    if (!match_->matchData()) return NO_CLOCK;
    const auto end = expireTimes_.find({match_->currentId(), match_->matchData()->turnCount});
    if (end == expireTimes_.end()) return NO_CLOCK;
    const bool isOwnTurn = match_->currentTurn() == player_->id();
    // With an end of 130 and the clock at 128, 2 seconds are left in the own turn but 7 in the
    // opponent's, which therefore expires 5 seconds later here.
    return end->second - clock_->seconds() + (isOwnTurn ? 0 : PATIENCE_WITH_OPPONENT);
}

double RealtimeTurnTimer::timeUntilShown() const {
    return timeLeft() - content_->number("turnTimerRealtimeDisplayAt");
}

bool RealtimeTurnTimer::isCounting() const {
    return isReady_ && live_->isActive() && !victory_->finalized();
}

bool RealtimeTurnTimer::showTimer(std::int32_t side) const {
    // While a turn passes, the clock of the old one is nobody's.
    if (!isCounting() || turns_->isSwitching()) return false;
    const Match& match = *match_->current();
    return match_->currentTurn() == (side == 1 ? match.player1 : match.player2) &&
           timeUntilShown() <= 0;
}

void RealtimeTurnTimer::tick() {
    if (!live_->isActive() || match_->current()->isReplay || match_->waitingForPicks()) return;
    if (turns_->isSwitching()) return restart(A_SECOND, &RealtimeTurnTimer::tick);
    const double untilShown = timeUntilShown();
    // One long sleep instead of a tick per second: with 50 seconds left and a display from 20 on,
    // it takes 30. The added frame puts the waking past the threshold rather than just before it.
    if (untilShown > 0) return restart(untilShown + platform::NEXT_FRAME, &RealtimeTurnTimer::tick);
    restart(A_SECOND, &RealtimeTurnTimer::tick);
    send(RealtimeEvent::CLOCK, timeLeft() >= 0);
    // Repeats with each tick while the time is over, so listeners must bear hearing it more than
    // once.
    if (timeLeft() <= 0) send(RealtimeEvent::TIME_EXPIRED);
}

std::string RealtimeTurnTimer::getTimerDisplay() const {
    // Adding 0.5 before floor rounds to the nearest second: 4.5 shows as 5, 4.4 as 4.
    return formatTimer(static_cast<std::int32_t>(std::floor(timeLeft() + 0.5)));
}

std::string RealtimeTurnTimer::formatTimer(std::int32_t seconds) {
    // Time overdue shows as zero. 3725 seconds give "02:05" for the minutes and then "1:02:05".
    const std::int32_t time = std::max(seconds, 0);
    const std::string minutes = fmt::format("{:02}:{:02}", time / 60 % 60, time % 60);
    return time < 3600 ? minutes : fmt::format("{}:{}", time / 3600, minutes);
}

}  // namespace quill
