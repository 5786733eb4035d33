#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "platform/data/JsonFwd.h"
#include "platform/events/Lifetime.h"

namespace wire {
struct PicksComplete;
}

namespace server {

class LoggedMatch;
class PlayerLine;
struct PlayerLines;
struct RoomHost;

/// The players of a match choose the cards with which they begin.
class StartingHands {
public:
    /// `chosen` is called when both have.
    StartingHands(const RoomHost& host, LoggedMatch& match, PlayerLines& lines, bool isHurried,
                  std::function<void()> chosen);

    void letComputerChoose();
    /// A client shows the match while somebody still chooses.
    void come(const PlayerLine& player);
    /// For each card that was offered, 1 to have another one.
    void pick(const PlayerLine& player, const std::vector<std::int32_t>& replace);
    /// Whoever hasn't chosen keeps the cards.
    void keepAll();
    /// The same, once the time is over.
    void endWhenLate();

private:
    double now() const;
    void startClock();
    void tellClock(const PlayerLine& player) const;
    /// With their own come those of a quicker opponent.
    void tellPicks(const PlayerLine& player, const PlayerLine& ofWhom) const;
    wire::PicksComplete picksOf(const PlayerLine& player, bool isOwn) const;

    const RoomHost& host_;
    LoggedMatch& match_;
    PlayerLines& lines_;
    bool isHurried_;
    std::function<void()> chosen_;
    double endAt_ = 0;
    platform::Lifetime life_;
};

}  // namespace server
