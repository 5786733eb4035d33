#include "server/matches/SessionData.h"

#include "platform/data/Json.h"
#include "server/matches/Rooms.h"
#include "server/sockets/Sockets.h"

namespace server {

SessionData::SessionData(Api& api, Sockets& sockets, Rooms& rooms) : rooms_(rooms) {
    api.add("getStartupData", Access::PLAYERS, this, &SessionData::getStartupData);
    sockets.add("saveClientId", Access::PLAYERS, this, &SessionData::saveClientId);
    sockets.add("checkClientId", Access::PLAYERS, this, &SessionData::checkClientId);
    sockets.add("gameStarted", Access::PLAYERS, [](Peer& peer, const Fields&) {
        peer.send("gameStartedResult", {{"result", true}});
    });
}

void SessionData::saveClientId(Peer& peer, const Fields& message) {
    clientIds_[peer.account()] = message.text("clientId");
    peer.send("saveClientIdResult");
}

void SessionData::checkClientId(Peer& peer, const Fields& message) {
    const auto known = clientIds_.find(peer.account());
    const bool isValid = known == clientIds_.end() || known->second == message.text("clientId");
    peer.send("checkClientIdResult", {{"valid", isValid}});
}

void SessionData::getStartupData(const Call& call) {
    const std::string& user = call->account();
    call->answer(
        {{"userId", user},
         {"matches", rooms_.unfinished(user)},
         {"scenarioGroups", json::array()},
         {"scenarioComplete", rooms_.results().wonScenarios(user)},
         {"packs", {{"table", json::object()}}},
         {"factions", json::array()},
         {"cards", json::array()},
         {"decksAndLevels", {{"decks", json::array()}, {"levels", rooms_.results().levelOf(user)}}},
         {"castles", {{"list", json::array()}}},
         {"userStoreTracking", {{"userId", user}}},
         {"userRankData", json::object()}});
}

}  // namespace server
