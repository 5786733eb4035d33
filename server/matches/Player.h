#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace server {

/// Who plays a match, and with what.
struct Player {
    std::string id;
    std::string name;
    bool isComputer = false;
    std::string deckId;
    std::string castle = "neutral";  // how it looks
    std::vector<std::string> teams;  // factions, the main one first
    std::vector<std::string> cards;
    std::int64_t run = 0;   // in a tournament, for which the match counts; 0 for none
    std::int32_t wins = 0;  // in that run
    std::vector<std::string> opponents = {};  // whom it has met
    // On the ladder; 0 for none.
    std::int32_t rank = 0;
    std::int32_t points = 0;
};

/// How a match is to be played.
struct MatchKind {
    std::string gameMode = "standard";
    std::string scenario;
    bool isRanked = false;
    bool isSealed = false;  // of a tournament
    bool isFromMatchmaking = false;
    /// Against the clock; without one a turn may take all day.
    bool hasClock = true;
    /// What the client calls its wish for it, so that it can be taken back.
    std::string wishId = {};
};

}  // namespace server
