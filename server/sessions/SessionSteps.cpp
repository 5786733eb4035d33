#include "server/sessions/SessionSteps.h"

#include "server/sockets/Sockets.h"

namespace server {

SessionSteps::SessionSteps(Sockets& sockets) {
    sockets.add("gameStarted", Access::PLAYERS, [](Peer& peer, const quill::Received&) {
        peer.send("gameStartedResult", {{"result", true}});
    });
    sockets.add("saveClientId", Access::PLAYERS, this, &SessionSteps::saveInstallation);
    sockets.add("checkClientId", Access::PLAYERS, this, &SessionSteps::checkInstallation);
}

void SessionSteps::saveInstallation(Peer& peer, const quill::Received& message) {
    const std::string id = message.text("clientId");
    if (id.size() > LONGEST_ID) return peer.end("names its installation oddly");
    installations_[peer.account()] = id;
    peer.send("saveClientIdResult");
}

void SessionSteps::checkInstallation(Peer& peer, const quill::Received& message) {
    const auto known = installations_.find(peer.account());
    const bool isValid = known == installations_.end() || known->second == message.text("clientId");
    peer.send("checkClientIdResult", {{"valid", isValid}});
}

}  // namespace server
