#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/Received.h"
#include "platform/data/Json.h"
#include "platform/events/Lifetime.h"
#include "server/machine/Access.h"
#include "server/machine/Machine.h"
#include "server/sockets/Peer.h"

namespace platform {
class Listening;
}

namespace server {

inline constexpr const char* GAME_SERVER = "game";  // hears of matches
inline constexpr const char* META_SERVER = "meta";  // of all that is around them
inline constexpr const char* CHAT_SERVER = "chat";

/// The socket servers: who is connected, and who handles which message.
class Sockets {
public:
    using Handler = std::function<void(Peer&, const quill::Received&)>;

    Sockets(const Machine& machine, Workers& workers, Guests& guests);
    ~Sockets();

    /// Plenty for a client of ours, whatever it says.
    static constexpr std::size_t LONGEST = 64 << 10;

    /// Whoever says more than `longest` bytes there is cut off.
    void add(std::string_view route, Access access, Handler handler, std::size_t longest = LONGEST);
    template <class Feature>
    void add(std::string_view route, Access access, Feature* feature,
             void (Feature::*method)(Peer&, const quill::Received&)) {
        add(route, access, [feature, method](Peer& peer, const quill::Received& message) {
            (feature->*method)(peer, message);
        });
    }

    /// The message's record names the route.
    template <class Feature, wire::IsMessage Message>
    void add(Access access, Feature* feature, void (Feature::*method)(Peer&, const Message&),
             std::size_t longest = LONGEST) {
        const auto handle = [feature, method](Peer& peer, const quill::Received& message) {
            (feature->*method)(peer, wire::read<Message>(message));
        };
        add(Message::ROUTE, access, handle, longest);
    }

    /// For questions without fields: the function returns the answer.
    template <wire::IsQuestion Question, class Function>
    void answer(Function function) {
        add(Question::ROUTE, Access::PLAYERS, [function](Peer& peer, const quill::Received&) {
            if constexpr (std::is_empty_v<typename Question::Answer>) {
                peer.send(Question::Answer::ROUTE, function(peer));
            } else {
                peer.send(function(peer));
            }
        });
    }
    /// For what clients say and nobody needs to know.
    template <wire::IsMessage Message>
    void ignore() {
        add(Message::ROUTE, Access::PLAYERS, [](Peer&, const quill::Received&) {});
    }

    /// Calls the function whenever an account has logged in on a connection to that server.
    void whenJoined(std::string_view serverName, std::function<void(Peer&)> function) {
        joined_.emplace_back(serverName, std::move(function));
    }
    void join(Peer& peer) const;

    /// Calls the function when an account is no longer logged in on a connection; it may still be
    /// on others.
    void whenLeft(std::function<void(const std::string& account)> function) {
        left_.push_back(std::move(function));
    }

    /// Throws when the port can't be had; returns its number.
    std::uint16_t open(const std::string& serverName, const std::string& address,
                       std::uint16_t port);

    /// Hangs up: what clients want to say from now on they keep for the next server.
    void close();

    /// The connections on which the account is logged in: all, or those to one server.
    std::vector<std::shared_ptr<Peer>> peersOf(std::string_view account,
                                               std::string_view serverName = {}) const;
    /// The connections of all players to one server.
    std::vector<std::shared_ptr<Peer>> playersOn(std::string_view serverName) const;
    bool isHere(std::string_view account, std::string_view serverName) const {
        return !peersOf(account, serverName).empty();
    }
    /// Says it to the account on all its connections to one server.
    void tell(std::string_view account, std::string_view serverName, std::string_view route,
              const json::object& message = {}) const;
    template <wire::IsMessage Message>
    void tell(std::string_view account, std::string_view serverName, Message message) const {
        tell(account, serverName, Message::ROUTE, wire::write(std::move(message)));
    }

private:
    struct Route {
        Access access;
        Handler handler;
        std::size_t longest;
    };

    void accept(const std::string& serverName, std::unique_ptr<platform::Connection> connection);
    void handle(Peer& peer, const Message& message);
    void forget(Peer& peer);
    void watch();
    void endLateOnes();

    const Machine& machine_;
    Peer::Host host_;
    std::map<std::string, Route, std::less<>> routes_;
    std::vector<std::pair<std::string, std::function<void(Peer&)>>> joined_;  // by server
    std::vector<std::function<void(const std::string&)>> left_;
    std::map<std::uint64_t, std::shared_ptr<Peer>> peers_;  // by their numbers
    std::vector<std::unique_ptr<platform::Listening>> ports_;
    platform::Lifetime life_;
};

}  // namespace server
