#pragma once

#include "wire/Record.h"

/// Matches of the past.
namespace wire {

struct ReplayPlayer {
    std::string name;
    std::int32_t score = 0;  // points on the ladder
    std::int32_t rank = 0;
    std::vector<std::string> teams;  // factions, the main one first
    bool hasWon = false;
};
BOOST_DESCRIBE_STRUCT(ReplayPlayer, (), (name, score, rank, teams, hasWon))

/// A match that can be watched again, as the list names it.
struct Replay {
    std::string _id;       // of the match
    ReplayPlayer player1;  // on side 1
    ReplayPlayer player2;
    std::int32_t turnCount = 0;
    double begun = 0;  // by the server's clock; 0 when it doesn't know
};
BOOST_DESCRIBE_STRUCT(Replay, (), (_id, player1, player2, turnCount, begun))

struct ReplayList {
    static constexpr const char* ROUTE = "getReplayListResult";
    std::optional<std::vector<Replay>> replays;
};
BOOST_DESCRIBE_STRUCT(ReplayList, (), (replays))

using GetReplayList = Bare<"getReplayList", ReplayList>;

/// The record of the match and the state of the board, as they were before the first turn.
struct ReplayBegin {
    json::object match;
    json::object matchData;
    std::string _id;
};
BOOST_DESCRIBE_STRUCT(ReplayBegin, (), (match, matchData, _id))

/// What both players did in a turn, and the chance that was dealt for it. The targets are those of
/// the turn before.
struct ReplayTurn {
    std::vector<json::object> actions;  // a Deed each
    std::vector<std::string> randomTargets;
    std::vector<std::string> randomEnemyList;
    std::vector<std::int32_t> randomCardList;
};
BOOST_DESCRIBE_STRUCT(ReplayTurn, (), (actions, randomTargets, randomEnemyList, randomCardList))

struct RecordedMatch {
    ReplayBegin beginState;
    json::object turns;  // a ReplayTurn each, by number from "0" on
};
BOOST_DESCRIBE_STRUCT(RecordedMatch, (), (beginState, turns))

struct ReplayOfMatch {
    static constexpr const char* ROUTE = "getReplayResult";
    std::optional<RecordedMatch> replay;
};
BOOST_DESCRIBE_STRUCT(ReplayOfMatch, (), (replay))

struct GetReplay {
    static constexpr const char* ROUTE = "getReplay";
    using Answer = ReplayOfMatch;
    std::string matchId;
};
BOOST_DESCRIBE_STRUCT(GetReplay, (), (matchId))

}  // namespace wire
