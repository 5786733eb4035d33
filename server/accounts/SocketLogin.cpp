#include "server/accounts/SocketLogin.h"

#include <spdlog/spdlog.h>

#include <algorithm>

#include "server/accounts/Accounts.h"
#include "server/api/Tokens.h"
#include "server/sessions/Greeting.h"
#include "server/sockets/Sockets.h"
#include "server/storage/Database.h"

namespace server {

namespace {

// A client has one line to each server, and perhaps some that have died on the way.
constexpr std::size_t MOST_LINES = 4;
// Friends and opponents hear of it.
constexpr double SECONDS_A_LOGIN = 0.05;

}  // namespace

SocketLogin::SocketLogin(Database& database, Sockets& sockets, Accounts& accounts, Tokens& tokens,
                         Greeting& greeting, spdlog::logger& log)
    : database_(database), sockets_(sockets), tokens_(tokens), greeting_(greeting), log_(log) {
    // The latest runs of the client that have played an account, in their order.
    database_.run(
        "CREATE TABLE IF NOT EXISTS client_runs (number INTEGER PRIMARY KEY, "
        "account TEXT NOT NULL, run TEXT NOT NULL, UNIQUE (account, run))");
    greeting.add([&accounts](const std::string& id, wire::Authenticated& greeting) {
        const auto account = accounts.find(id);
        greeting.username = account->name;
        greeting.email = account->email;
        greeting.hasPw = !account->password.empty();
        greeting.waitForQueue = true;
        greeting.allowAllDefaultDecks = true;
    });
    sockets.add(Access::ANYONE, this, &SocketLogin::logIn);
    sockets.add(Access::ANYONE, this, &SocketLogin::logOut);
}

void SocketLogin::logIn(Peer& peer, const wire::LogIn& login) {
    const std::string& id = login.id;
    const std::string& clientId = login.clientId;
    if (!tokens_.isValid(id, login.token)) {
        peer.logOut();
        return peer.send(wire::BadToken());
    }
    if (clientId.size() > LONGEST_ID) return peer.end("names itself oddly");
    if (isReplaced(id, clientId)) {
        peer.logOut();
        return peer.send(wire::OtherDevice());
    }
    peer.logIn(id, clientId, login.token);
    peer.charge(SECONDS_A_LOGIN);
    endOldLines(peer);
    log_.info("account {} joins {}", id, peer.serverName());
    logOutOtherDevices(peer);
    if (peer.serverName() == META_SERVER) {
        peer.send(greeting_.to(id));
    } else {
        peer.send(wire::Authenticated::ROUTE);
    }
    sockets_.join(peer);
}

void SocketLogin::logOut(Peer& peer, const wire::LogOut&) {
    database_.run("DELETE FROM client_runs WHERE account = ? AND run = ?",
                  {peer.account(), peer.clientId()});
    tokens_.end(peer.account(), peer.token());
    peer.logOut();
}

// A device whose line was dead comes back by itself, and must not throw out the player who has gone
// on elsewhere. A client that was told begins a new run when its player wants to play there again.
bool SocketLogin::isReplaced(const std::string& account, const std::string& clientId) {
    const auto latest = database_.row(
        "SELECT run FROM client_runs WHERE account = ? ORDER BY number DESC LIMIT 1", {account});
    if (latest && latest->text(0) == clientId) return false;
    try {
        const int isNew = database_.run(
            "INSERT OR IGNORE INTO client_runs (account, run) VALUES (?, ?)", {account, clientId});
        if (isNew == 0) return true;
        database_.run(
            "DELETE FROM client_runs WHERE account = ?1 AND number NOT IN "
            "(SELECT number FROM client_runs WHERE account = ?1 ORDER BY number DESC LIMIT 8)",
            {account});
    } catch (const DiskFull&) {
        // Whoever can't be remembered may look all the same.
    }
    return false;
}

void SocketLogin::endOldLines(const Peer& newest) {
    const auto lines = sockets_.peersOf(newest.account(), newest.serverName());
    if (lines.size() <= MOST_LINES) return;
    (*std::ranges::min_element(lines, {}, &Peer::number))->end("has newer lines");
}

void SocketLogin::logOutOtherDevices(const Peer& newest) {
    for (const auto& other : sockets_.peersOf(newest.account())) {
        if (other->clientId() == newest.clientId()) continue;
        // The client closes its connections itself: were they closed here, it would come back.
        other->logOut();
        other->send(wire::OtherDevice());
    }
}

}  // namespace server
