#pragma once

#include "base/Listed.h"
#include "rules/state/match/Match.h"

namespace server {

struct Player;

/// A match as it is kept: what clients are told of it, and what the server wants to know again.
struct MatchRecord : quill::Listed<MatchRecord, quill::Match> {
    static MatchRecord read(const json::object& kept);
    /// Puts a player on side 1, or the next one on side 2.
    void seat(const Player& player);
    struct Seat {
        std::string name;
        std::int32_t rank;
        std::int32_t points;
    };
    Seat seatOf(const std::string& user) const;
    /// The same as it is told to one of them.
    json::object describeTo(const std::string& user, const char* state) const;

    json::object names;      // of the players, by their ids
    json::object standings;  // theirs on the ladder
    json::object runs;       // theirs in a tournament, for which the match counts
    std::string wishId;      // what the client calls its wish for it
    bool hasClock = false;
    double begun = 0;          // by the date, in seconds
    std::int32_t newness = 0;  // the computer's handicap
};
BOOST_DESCRIBE_STRUCT(MatchRecord, (), (names, standings, runs, wishId, hasClock, begun, newness))

}  // namespace server
