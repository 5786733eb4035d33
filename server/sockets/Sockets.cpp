/*
 * Accepts connections for the socket servers, keeps their peers, and leads each message to the
 * handler of its route. A peer reports back through the host: messages come to handle, ended
 * connections to forget, and logouts to the functions in left_. peers_ owns the peers by number,
 * while host_.players has plain pointers by account, so a lookup by account checks both. While
 * there are peers, a timer looks every second for those that are late.
 */
#include "server/sockets/Sockets.h"

#include <spdlog/spdlog.h>

#include "platform/net/Network.h"
#include "platform/tween/Tweener.h"
#include "server/machine/LogText.h"
#include "server/machine/OpenPort.h"
#include "server/storage/Kept.h"
#include "wire/messages/Session.h"

namespace server {

namespace {

constexpr double SECONDS_A_FAILURE = 1;

}  // namespace

Sockets::Sockets(const Machine& machine, Workers& workers, Guests& guests)
    : machine_(machine),
      host_{machine,
            workers,
            [this](Peer& peer, const Message& message) { handle(peer, message); },
            [this](Peer& peer) { forget(peer); },
            [this](const std::string& account) {
                for (const auto& function : left_) function(account);
            },
            guests} {}

Sockets::~Sockets() = default;

void Sockets::add(std::string_view route, Access access, Handler handler, std::size_t longest) {
    // The first handler of a route stays; emplace ignores a later one.
    routes_.emplace(route, Route{access, std::move(handler), longest});
}

std::uint16_t Sockets::open(const std::string& serverName, const std::string& address,
                            std::uint16_t port) {
    auto opened = machine_.network.listen(address, port, [this, serverName](auto connection) {
        accept(serverName, std::move(connection));
    });
    ports_.push_back(openPort(std::move(opened), '"' + serverName + '"', address, port));
    return ports_.back()->port();
}

void Sockets::close() {
    // The ports go first, so that nobody new comes while the peers are dropped.
    ports_.clear();
    peers_.clear();
}

void Sockets::accept(const std::string& serverName,
                     std::unique_ptr<platform::Connection> connection) {
    const auto peer = std::make_shared<Peer>(host_, serverName, std::move(connection));
    // Asked before the peer is added: the first one starts the timer, and endLateOnes keeps it
    // going as long as anybody is there.
    if (peers_.empty()) watch();
    peers_.emplace(peer->number(), peer);
    // Only now, when the peer is in the map, so that forget finds it if the connection ends.
    peer->listen();
}

void Sockets::watch() {
    // The timer may still run from a peer that has just left; a second one would double the
    // checks.
    machine_.tweener.cancel(this, &Sockets::endLateOnes);
    machine_.tweener.after(1, life_, this, &Sockets::endLateOnes);
}

void Sockets::handle(Peer& peer, const Message& message) {
    const std::string name = message.fields.text("route");
    const auto found = routes_.find(name);
    const bool isKnown = found != routes_.end();
    // Strangers get their message back also when its route is unknown. Those logged in get no
    // answer to an unknown one, just a line in the log.
    if (peer.account().empty() && !(isKnown && found->second.access == Access::ANYONE)) {
        return peer.refuse(message);
    }
    if (!isKnown) {
        machine_.log.info("{} doesn't know the message {}", peer.serverName(), forLog(name));
        return;
    }
    if (message.text.size() > found->second.longest) {
        return peer.end("says more than " + name + " needs");
    }
    // Until endAnswer, what the peer sends carries this id. The exceptions are caught below so
    // that endAnswer is reached after a failure too, or later messages would carry an old id.
    peer.beginAnswer(message.fields.text("requestId"));
    try {
        found->second.handler(peer, message.fields);
    } catch (const DiskFull& full) {
        machine_.log.error("{} failed: {}", name, full.what());
        // A whole second, so that a client which tries again at once has to wait.
        peer.charge(SECONDS_A_FAILURE);
        peer.send(wire::DiskFull());
    } catch (const std::exception& error) {
        // Without an answer the client asks again, but not at once.
        machine_.log.error("{} failed: {}", name, error.what());
        peer.charge(SECONDS_A_FAILURE);
    }
    peer.endAnswer();
}

void Sockets::join(Peer& peer) const {
    for (const auto& [serverName, function] : joined_) {
        if (serverName == peer.serverName()) function(peer);
    }
}

void Sockets::forget(Peer& peer) {
    if (!peer.account().empty()) {
        machine_.log.info("account {} leaves {}", peer.account(), peer.serverName());
    }
    // Drops the map's hold on the peer. It lives on while somebody else holds it, and stays in
    // host_.players until it is logged out or destroyed.
    peers_.erase(peer.number());
}

void Sockets::endLateOnes() {
    // A late peer is erased from peers_ through forget, which would upset a loop over the map
    // itself. The copy also keeps each peer alive during its call.
    std::vector<std::shared_ptr<Peer>> peers;
    for (const auto& [number, peer] : peers_) peers.push_back(peer);
    for (const auto& peer : peers) peer->endWhenLate();
    if (!peers_.empty()) watch();
}

std::vector<std::shared_ptr<Peer>> Sockets::peersOf(std::string_view account,
                                                    std::string_view serverName) const {
    std::vector<std::shared_ptr<Peer>> peers;
    const auto [first, last] = host_.players.equal_range(std::string(account));
    for (auto player = first; player != last; ++player) {
        // Whose connection has just ended is still known there.
        const auto found = peers_.find(player->second->number());
        if (found == peers_.end()) continue;
        // An empty name stands for all servers.
        if (serverName.empty() || found->second->serverName() == serverName) {
            peers.push_back(found->second);
        }
    }
    return peers;
}

std::vector<std::shared_ptr<Peer>> Sockets::playersOn(std::string_view serverName) const {
    std::vector<std::shared_ptr<Peer>> players;
    for (const auto& [number, peer] : peers_) {
        if (!peer->account().empty() && peer->serverName() == serverName) players.push_back(peer);
    }
    return players;
}

void Sockets::tell(std::string_view account, std::string_view serverName, std::string_view route,
                   const json::object& message) const {
    // The list holds the peers, so one that is cut off while it is written to doesn't vanish
    // during the loop.
    for (const auto& peer : peersOf(account, serverName)) peer->send(route, message);
}

}  // namespace server
