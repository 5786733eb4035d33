#pragma once

#include <memory>
#include <string>
#include <vector>

#include "platform/data/Json.h"
#include "server/matches/MatchRecord.h"

namespace quill {
class Content;
}

namespace server {

/// A match as the server holds it when it is a computer's turn.
struct Situation {
    MatchRecord record;
    json::object state;
    json::object support;
    std::string player;
    double secondsLeft = 0;  // of processor time, for the rest of the turn
};

/// What the computer does next, in the form in which clients send their actions.
struct Plan {
    std::vector<json::object> actions;
    bool isWhole = true;  // else it wants to think again after them, since they bring new cards
    double seconds = 0;   // of processor time that went into it
};

/// Thinks about the rest of a turn, and only uses what a player at its place could know.
Plan planTurn(const Situation& situation, const std::shared_ptr<const quill::Content>& content);

/// For each card that is offered for the starting hand, 1 to have another one: those that can't be
/// played for long.
std::vector<std::int32_t> planPicks(const json::value& offer, const json::object& tables);

}  // namespace server
