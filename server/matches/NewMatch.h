#pragma once

#include <array>
#include <string>

#include "platform/data/Random.h"
#include "server/matches/MatchRecord.h"
#include "server/matches/Player.h"

namespace server {

/// A match as it is before its first turn: its record for the players' lists, and the state of the
/// board. Owners are named by their full ids.
struct BeginState {
    MatchRecord record;
    json::object state;
};

/// Sets up the board, shuffles the decks and offers the starting hands. The first player moves
/// first. Cards of the groups in the table "CardGroup" are drawn for the whole match.
BeginState beginMatch(const std::string& id, const std::string& version, const json::object& tables,
                      const MatchKind& kind, const std::array<Player, 2>& players,
                      platform::Random& random);

/// Whoever moves second begins with one more card, if the content has it.
void addBalanceCard(const json::object& tables, json::array& hand);

/// For each group of the table "CardGroup" so many of its cards, of which both clients take the
/// first.
json::object drawGroups(const json::object& tables, int count, platform::Random& random);

}  // namespace server
