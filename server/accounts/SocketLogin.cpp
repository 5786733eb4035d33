#include "server/accounts/SocketLogin.h"

#include <spdlog/spdlog.h>

#include "base/ServerLoaded.h"
#include "platform/data/Json.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/Tokens.h"
#include "server/sessions/Greeting.h"
#include "server/sockets/Sockets.h"

namespace server {

SocketLogin::SocketLogin(Sockets& sockets, Accounts& accounts, Tokens& tokens, Greeting& greeting,
                         spdlog::logger& log)
    : sockets_(sockets), tokens_(tokens), greeting_(greeting), log_(log) {
    greeting.add([&accounts](const std::string& id, json::object& greeting) {
        const auto account = accounts.find(id);
        greeting["username"] = quill::textOrNull(account->name);
        greeting["email"] = quill::textOrNull(account->email);
        greeting["hasPw"] = !account->password.empty();
        greeting["waitForQueue"] = true;
        greeting["allowAllDefaultDecks"] = true;
    });
    sockets.add("user", Access::ANYONE, this, &SocketLogin::logIn);
    sockets.add("userLogout", Access::ANYONE, this, &SocketLogin::logOut);
}

void SocketLogin::logIn(Peer& peer, const quill::Received& message) {
    const std::string id = message.text("id");
    if (!tokens_.isValid(id, message.text("token"))) {
        peer.logOut();
        return peer.send("bad_token");
    }
    peer.logIn(id, message.text("clientId"));
    log_.info("account {} joins {}", id, peer.serverName());
    logOutOtherDevices(peer);
    const bool isMeta = peer.serverName() == "meta";
    peer.send("authenticated", isMeta ? greeting_.to(id) : json::object());
    sockets_.join(peer);
}

void SocketLogin::logOut(Peer& peer, const quill::Received&) { peer.logOut(); }

void SocketLogin::logOutOtherDevices(const Peer& newest) {
    for (const auto& other : sockets_.peersOf(newest.account())) {
        if (other->clientId() == newest.clientId()) continue;
        // The client closes its connections itself: were they closed here, it would come back.
        other->logOut();
        other->send("loggedInOtherDevice");
    }
}

}  // namespace server
