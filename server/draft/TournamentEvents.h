#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "platform/events/Lifetime.h"
#include "server/machine/Machine.h"

namespace server {

class Database;
class Greeting;
class Peer;
class Prizes;
class Sockets;
class TournamentEvent;
class Versions;

/// Which tournament is held now. It tells players so, and gives a present to those who have won
/// often enough in it.
class TournamentEvents {
public:
    struct Host {
        const Machine& machine;
        Database& database;
        Versions& versions;
        Sockets& sockets;
        Prizes& prizes;
    };
    TournamentEvents(const Host& host, Greeting& greeting);

    /// Null between two of them.
    const TournamentEvent* current() const;
    /// The matches that the player has won in it.
    std::int64_t wins(const std::string& account) const;
    /// In the event of that name, which may have ended since the match began.
    void countWin(const std::string& account, std::string_view name);

private:
    double now() const;
    /// The one that is held, or that comes next; null when there is none.
    const TournamentEvent* next() const;
    std::int64_t winsIn(const TournamentEvent& event, const std::string& account) const;
    void tell(Peer& peer) const;
    /// Tells everybody when another one begins.
    void watch();

    const Host host_;
    const TournamentEvent* announced_ = nullptr;
    platform::Lifetime life_;
};

}  // namespace server
