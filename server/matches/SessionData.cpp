#include "server/matches/SessionData.h"

#include "platform/data/Json.h"
#include "server/matches/Rooms.h"

namespace server {

SessionData::SessionData(Api& api, Rooms& rooms) : rooms_(rooms) {
    api.add("getStartupData", Access::PLAYERS, this, &SessionData::getStartupData);
}

void SessionData::getStartupData(const Call& call) {
    const std::string& user = call->account();
    call->answer(
        {{"userId", user},
         {"matches", rooms_.unfinished(user)},
         {"scenarioGroups", json::array()},
         {"scenarioComplete", json::array()},
         {"packs", {{"table", json::object()}}},
         {"factions", json::array()},
         {"cards", json::array()},
         {"decksAndLevels", {{"decks", json::array()}, {"levels", rooms_.results().levelOf(user)}}},
         {"castles", {{"list", json::array()}}},
         {"userStoreTracking", {{"userId", user}}},
         {"userRankData", json::object()}});
}

}  // namespace server
