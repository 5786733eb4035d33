/*
 * Adds the matches and the finished scenarios of a player to the data with which a session starts,
 * and answers three messages of clients. The id that one message stores for an account is what
 * another later compares with, so both work on the same map, which lasts as long as this object.
 */
#include "server/matches/SessionData.h"

#include "platform/data/Json.h"
#include "server/matches/Rooms.h"
#include "server/sessions/StartData.h"
#include "server/sockets/Sockets.h"

namespace server {

SessionData::SessionData(StartData& startData, Sockets& sockets, Rooms& rooms) {
    startData.add([&rooms](const std::string& user, json::object& data) {
        data["matches"] = rooms.unseen(user);
        data["scenarioComplete"] = rooms.results().wonScenarios(user);
    });
    sockets.add("saveClientId", Access::PLAYERS, this, &SessionData::saveClientId);
    sockets.add("checkClientId", Access::PLAYERS, this, &SessionData::checkClientId);
    sockets.add("gameStarted", Access::PLAYERS, [](Peer& peer, const quill::Received&) {
        peer.send("gameStartedResult", {{"result", true}});
    });
}

void SessionData::saveClientId(Peer& peer, const quill::Received& message) {
    clientIds_[peer.account()] = message.text("clientId");
    peer.send("saveClientIdResult");
}

void SessionData::checkClientId(Peer& peer, const quill::Received& message) {
    const auto known = clientIds_.find(peer.account());
    // An account that has saved no id yet passes, so only an id that differs from the saved one is
    // told to be invalid.
    const bool isValid = known == clientIds_.end() || known->second == message.text("clientId");
    peer.send("checkClientIdResult", {{"valid", isValid}});
}

}  // namespace server
