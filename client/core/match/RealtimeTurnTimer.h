#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <utility>

#include "base/BusListener.h"

namespace platform {
class Clock;
}

namespace quill {

class CurrentPlayer;
class InRealtimeMatchStrategy;
class MatchContent;
class MatchModel;
class TurnBegin;
class VictoryManager;

/// The clock of each turn. It says when it is to be shown, every second from then on, and that the
/// time is over for as long as it is.
class RealtimeTurnTimer : public BusListener {
public:
    void postConstruct();

    /// So many seconds from now; 0 for a turn without a clock.
    void setExpires(std::int32_t seconds, std::int32_t forTurn);
    /// The same for a match that isn't on screen yet.
    void setExpiresOf(const std::string& matchId, std::int32_t seconds, std::int32_t forTurn);
    /// Whether the clock is to be seen on that side, 1 or 2.
    bool showTimer(std::int32_t side) const;
    bool shouldSwitchTurn() const { return isCounting() && timeLeft() <= 0; }
    std::string getTimerDisplay() const;
    /// Seconds as "01:05" or "1:02:05".
    static std::string formatTimer(std::int32_t seconds);
    /// Brings all that shows the clock up to date.
    void tick();

private:
    void onReady() { isReady_ = true; }
    void tickSoon();
    bool isCounting() const;
    double timeLeft() const;
    double timeUntilShown() const;

    Inject<MatchContent> content_;
    Inject<platform::Clock> clock_;
    Inject<CurrentPlayer> player_;
    Inject<InRealtimeMatchStrategy> live_;
    Inject<MatchModel> match_;
    Inject<TurnBegin> turns_;
    Inject<VictoryManager> victory_;
    /// By match and turn, in seconds since the start.
    std::map<std::pair<std::string, std::int32_t>, double> expireTimes_;
    bool isReady_ = false;  // a match was entered
};

}  // namespace quill
