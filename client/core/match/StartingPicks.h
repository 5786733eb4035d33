#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "client/core/match/MatchTalk.h"

namespace platform {
class Clock;
}

namespace quill {

class DecryptCommunication;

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

/// Tells the server which cards of the starting hand are to be replaced, until it has heard, and
/// takes the hands and decks that come of it.
class RemoteSendStartingPicks : public MatchTalk {
public:
    void postConstruct();
    /// For each card 1 to have another one, else 0.
    void send(const std::vector<std::int32_t>& replaceList);
    void cancel();
    /// The time to choose is over: whoever hasn't chosen keeps their cards.
    void forceStart();

private:
    void repeat(const wire::ReplacePicks& choice);
    void onComplete(const wire::PicksComplete& picks);
    void takeOwn(const wire::PicksComplete& picks);
    void takeOpponents(const wire::PicksComplete& picks);
    /// Null when nothing results.
    json::value decipher(const json::value& text) const;

    Inject<DecryptCommunication> cipher_;
    Inject<platform::Clock> clock_;
    double nextForce_ = 0;  // seconds since the start
};

}  // namespace quill
