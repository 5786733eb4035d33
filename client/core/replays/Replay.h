#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/data/JsonFwd.h"

namespace quill {

/// A match that can be watched again, as the list names it.
struct Replay {
    struct Player {
        std::string name;
        std::int32_t score = 0;  // points on the ladder
        std::int32_t rank = 0;
        std::vector<std::string> teams;  // factions, the main one first
        bool hasWon = false;
    };

    static Replay read(const json::value& item);

    std::string id;  // of the match
    Player player1;  // on side 1
    Player player2;
    std::int32_t turnCount = 0;
    double begun = 0;  // by the server's clock; 0 when it doesn't know
};

/// What is watched now, or was last.
struct CurrentReplayModel {
    Replay replay;
};

}  // namespace quill
