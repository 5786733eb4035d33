#include "server/accounts/SocketLogin.h"

#include <spdlog/spdlog.h>

#include "base/ServerLoaded.h"
#include "platform/data/Json.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/Tokens.h"
#include "server/sockets/Sockets.h"

namespace server {

SocketLogin::SocketLogin(Sockets& sockets, Accounts& accounts, Tokens& tokens, spdlog::logger& log)
    : sockets_(sockets), accounts_(accounts), tokens_(tokens), log_(log) {
    sockets.add("user", Access::ANYONE, this, &SocketLogin::logIn);
    sockets.add("userLogout", Access::ANYONE, this, &SocketLogin::logOut);
}

void SocketLogin::logIn(Peer& peer, const Fields& message) {
    const std::string id = message.text("id");
    if (!tokens_.isValid(id, message.text("token"))) {
        peer.logOut();
        return peer.send("bad_token");
    }
    peer.logIn(id, message.text("clientId"));
    log_.info("account {} joins {}", id, peer.serverName());
    logOutOtherDevices(peer);
    welcome(peer);
    sockets_.join(peer);
}

void SocketLogin::logOut(Peer& peer, const Fields&) { peer.logOut(); }

void SocketLogin::logOutOtherDevices(const Peer& newest) {
    for (const auto& other : sockets_.peersOf(newest.account())) {
        if (other->clientId() == newest.clientId()) continue;
        // The client closes its connections itself: were they closed here, it would come back.
        other->logOut();
        other->send("loggedInOtherDevice");
    }
}

void SocketLogin::welcome(Peer& peer) {
    if (peer.serverName() != "meta") return peer.send("authenticated");
    const auto account = accounts_.find(peer.account());
    // The client takes over what it is told here, and forgets what is left out.
    peer.send("authenticated", {{"username", quill::textOrNull(account->name)},
                                {"email", quill::textOrNull(account->email)},
                                {"hasPw", !account->password.empty()},
                                {"waitForQueue", true},
                                // Factions can't be earned yet.
                                {"allowAllDefaultDecks", true}});
}

}  // namespace server
