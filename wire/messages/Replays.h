#pragma once

#include "wire/Record.h"

/// Matches of the past.
namespace wire {

struct ReplayList {
    static constexpr const char* ROUTE = "getReplayListResult";
    json::value replays;
};
BOOST_DESCRIBE_STRUCT(ReplayList, (), (replays))

using GetReplayList = Bare<"getReplayList", ReplayList>;

using ReplayOfMatch = Bare<"getReplayResult">;

struct GetReplay {
    static constexpr const char* ROUTE = "getReplay";
    using Answer = ReplayOfMatch;
    std::string matchId;
};
BOOST_DESCRIBE_STRUCT(GetReplay, (), (matchId))

}  // namespace wire
