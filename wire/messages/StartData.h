#pragma once

#include "wire/messages/Rewards.h"

namespace wire {

/// What an account has, for a session that begins. Clients also ask for some of it alone.
struct StartData {
    std::optional<std::string> userId;
    std::optional<json::array> matches;  // the records of those that aren't over for the player
    std::optional<std::vector<std::string>> scenarioComplete;
    std::optional<std::vector<std::string>> factions;
    std::optional<json::array> cards;  // names and quantities
    std::optional<json::object> castles;
    std::optional<json::object> decksAndLevels;
    std::optional<UserRank> userRankData;
    std::optional<OwnedPacks> packs;
    std::optional<json::object> userStoreTracking;
};
BOOST_DESCRIBE_STRUCT(StartData, (),
                      (userId, matches, scenarioComplete, factions, cards, castles, decksAndLevels,
                       userRankData, packs, userStoreTracking))

}  // namespace wire
