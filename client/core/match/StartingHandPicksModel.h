#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "client/core/match/MatchTalk.h"

namespace platform {
class Clock;
}

namespace quill {

/// How much time the players still have to choose their starting hands.
class StartingHandPicksModel : public MatchTalk {
public:
    void postConstruct();

    /// Begun ones count; 0 or less when the time is over. None while no clock runs for the match on
    /// screen.
    std::optional<std::int32_t> secondsRemaining() const;
    void stop() { matchId_.clear(); }

private:
    void begin(const wire::PicksTimer& timer);

    Inject<platform::Clock> clock_;
    std::string matchId_;    // of the match for which the clock runs
    double expireTime_ = 0;  // seconds since the start
};

}  // namespace quill
