#pragma once

#include <array>
#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

#include "platform/data/Random.h"
#include "platform/events/Lifetime.h"
#include "server/machine/Allowance.h"
#include "server/machine/Machine.h"
#include "server/matches/Player.h"
#include "wire/messages/Matchmaking.h"

namespace server {

class Accounts;
class Decks;
class Drafts;
class Friends;
class Peer;
class Ranks;
class Rooms;
class Sockets;
class Versions;

/// Brings players together: those who wait for anybody, friends who challenge each other, and those
/// who want to play against the computer.
class Matchmaking {
public:
    Matchmaking(const Machine& machine, Sockets& sockets, Accounts& accounts, Friends& friends,
                Versions& versions, Decks& decks, Drafts& drafts, const Ranks& ranks, Rooms& rooms,
                std::uint64_t seed);

private:
    struct Waiting {
        Player player;
        std::string attempt;
        bool isRanked = false;
        std::string opponent;  // empty: anybody
        std::string gameMode;
        double since = 0;      // seconds
        std::string clientId;  // the run of the client that waits
        bool isAsked = false;  // the opponent, whether they accept

        const std::string& id() const { return player.id; }
    };

    /// Tells a client that has connected whether it still waits, or for which match it does.
    void greet(Peer& peer);
    void enterQueue(Peer& peer, const wire::EnterQueue& wish);
    void challenge(Peer& peer, const wire::RequestMatch& request);
    void decline(Peer& peer, const wire::DeclineRequest& request);
    void leave(Peer& peer, const wire::LeaveQueue& message);
    void practice(Peer& peer, const wire::PracticeMatch& wish);
    void playScenario(Peer& peer, const wire::ScenarioMatch& wish);

    /// None, and the player hears why, when the deck can't be used.
    std::optional<Player> playerOf(Peer& peer, const wire::EnterQueue& wish);
    /// Gives the player the cards that they have chosen; returns what is wrong with them, if
    /// anything.
    std::string equip(Player& player, const wire::EnterQueue& wish);
    const json::object& newestTables() const;
    /// With one of the ready-made decks, of that faction if one is named.
    Player computerAgainst(const Player& player, std::string_view team = {});
    std::string lastDeckAgainst(const std::string& player) const;
    std::string nameAgainst(const Player& player);
    /// Until the computer takes the place of another player, in seconds.
    double longestWait(const Waiting& waiting) const;
    void wait(Peer& peer, Waiting waiting);
    /// Whoever waits for anybody and is nearest in strength; null when nobody is near enough.
    const Waiting* nearest(const Waiting& to) const;
    /// Why nobody can be challenged to a match; empty when they can.
    std::string whyNot(const std::string& opponent, const std::string& forWhom);
    /// Later, if the opponent was asked in vain too often.
    void ask(Waiting& challenge);
    void takeBack(const Waiting& challenge);
    /// The player's answer may have been lost, or can't count.
    void askAgain(const Peer& peer);
    /// Who waits for an answer of that player hears that none will come.
    void endChallengesOf(const std::string& opponent, const std::string& reason);
    void whenLeft(const std::string& account);
    void forget(std::string_view user);
    /// Whom they have challenged needn't answer any more. Returns how many waited.
    std::size_t endWaits(const std::function<bool(const Waiting&)>& isMeant);
    void forgetAbsent();
    void begin(const Waiting& first, const Waiting& second);
    void open(const MatchKind& kind, const std::array<Player, 2>& players);
    /// Who has waited for a while takes anybody, and in the end the computer.
    void endLongWaits();

    const Machine& machine_;
    Sockets& sockets_;
    Accounts& accounts_;
    Friends& friends_;
    Versions& versions_;
    Decks& decks_;
    Drafts& drafts_;
    const Ranks& ranks_;
    Rooms& rooms_;
    platform::Random random_;
    double begun_;
    std::deque<Waiting> waiting_;
    Allowance disturbed_;  // by questions that were taken back; of whoever reads them
    /// Until when those who were declined can't ask the same player again, by both their ids.
    std::map<std::pair<std::string, std::string>, double> declined_;
    platform::Lifetime life_;
};

}  // namespace server
