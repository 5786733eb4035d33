#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "platform/data/Json.h"
#include "platform/events/Lifetime.h"
#include "server/api/ApiCall.h"
#include "server/machine/Machine.h"
#include "wire/messages/Rewards.h"

namespace server {

class Api;
class Database;
class Friends;
class MatchNews;
class Prizes;
class Results;
class Rewards;
class Room;
class Sockets;
class StartData;
class Versions;

/// Where a player stands on the ladder. Before the first ranked match there is no rank.
struct Standing {
    std::int32_t rank = 0;
    std::int32_t points = 0;
    std::int32_t highest = 0;  // rank ever reached
};

/// The ladder: ranked matches move players on it, and each month a season ends, which pays for how
/// far they have come and lets everybody slide down.
class Ranks {
public:
    struct Host {
        const Machine& machine;
        Database& database;
        Versions& versions;
        Sockets& sockets;
        Prizes& prizes;
        Rewards& rewards;
        Friends& friends;
    };
    Ranks(const Host& host, Api& api, StartData& startData, MatchNews& news, Results& results);

    Standing of(const std::string& account) const;

private:
    struct Place;

    Place placeOf(const std::string& account) const;
    void keep(const std::string& account, const Place& place);
    wire::UserRank describe(const std::string& account) const;
    void tellOthers(const Call& call) const;

    void onOver(Room& room);
    void move(Room& room, const std::string& account);
    std::int64_t payWait(const std::string& account);
    void payNewRanks(const std::string& account, std::int64_t before, std::int64_t reached);
    /// What a match has changed here, if anything.
    std::optional<wire::RankedResults> resultOf(const std::string& match,
                                                const std::string& account) const;

    std::int64_t season(std::int64_t daysAhead = 0) const;
    /// Ends the season of the player's stars when it is over, however long they were away.
    void endSeason(const std::string& account);
    void reopenSeasons(const std::string& account, Place& place);
    void closeSeason(const std::string& account, Place& place);
    /// For those who are here when it ends.
    void watchSeason();

    const Host host_;
    std::int64_t watched_ = 0;  // season
    platform::Lifetime life_;
};

}  // namespace server
