/*
 * Confirms that a game has started, and compares the installation a client names with the one last
 * saved for its account. These are kept in memory alone.
 */
#include "server/sessions/SessionSteps.h"

#include "server/sockets/Sockets.h"

namespace server {

SessionSteps::SessionSteps(Sockets& sockets) {
    sockets.answer<wire::GameStarted>([](Peer&) { return wire::GameStartedResult{true}; });
    sockets.add(Access::PLAYERS, this, &SessionSteps::saveInstallation);
    sockets.add(Access::PLAYERS, this, &SessionSteps::checkInstallation);
}

void SessionSteps::saveInstallation(Peer& peer, const wire::SaveClientId& message) {
    if (message.clientId.size() > LONGEST_ID) return peer.end("names its installation oddly");
    installations_[peer.account()] = message.clientId;
    peer.send(wire::ClientIdSaved());
}

void SessionSteps::checkInstallation(Peer& peer, const wire::CheckClientId& message) {
    const auto known = installations_.find(peer.account());
    // An account of which nothing is known, as after a restart of the server, passes as valid.
    const bool isValid = known == installations_.end() || known->second == message.clientId;
    peer.send(wire::ClientIdChecked{isValid});
}

}  // namespace server
