#pragma once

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
};

/// How a match is to be played.
struct MatchKind {
    std::string gameMode = "standard";
    std::string scenario;
    bool isRanked = false;
    bool isFromMatchmaking = false;
    /// Against the clock; without one a turn may take all day.
    bool hasClock = true;
};

}  // namespace server
