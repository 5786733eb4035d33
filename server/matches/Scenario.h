#pragma once

#include <array>
#include <string_view>

#include "platform/data/JsonFwd.h"
#include "server/matches/Player.h"

namespace server {

// The beginning of a scenario is written down in the content table "Scenario": its lesson counts on
// what stands on the board, and on which card comes when.

/// Gives both sides the scenario's factions and decks. False when the content has no such scenario.
bool equipForScenario(const json::object& tables, std::string_view scenario,
                      std::array<Player, 2>& players);

/// Turns the beginning of an ordinary match into that of the scenario. Other matches stay as they
/// are.
void arrangeScenario(const json::object& tables, std::string_view scenario, json::object& state);

}  // namespace server
