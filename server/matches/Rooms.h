#pragma once

#include <array>
#include <cstddef>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "base/Received.h"
#include "platform/data/Random.h"
#include "platform/events/Lifetime.h"
#include "server/matches/DeckBook.h"
#include "server/matches/Handicaps.h"
#include "server/matches/MatchStore.h"
#include "server/matches/Player.h"
#include "server/matches/Room.h"
#include "server/matches/RoomHost.h"
#include "server/results/Results.h"

namespace server {

class Accounts;
class Book;
class Database;
class MatchNews;
class Peer;
class Sockets;
class StartData;
class Versions;

/// All matches that somebody plays, and what clients say to them. Whoever asks for another one has
/// it made anew from what was kept of it.
class Rooms {
public:
    Rooms(const Machine& machine, Database& database, Book& book, Workers& workers,
          Sockets& sockets, Accounts& accounts, Versions& versions, MatchNews& news,
          StartData& startData, const std::string& payloadKey, std::uint64_t seed);
    ~Rooms();

    /// Begins a match between the two, and calls both to it.
    void open(const MatchKind& kind, std::array<Player, 2> players);
    /// The records of the matches that the player has still to finish.
    json::array unfinished(const std::string& user);
    /// Calls a player to the match that they have missed; whether there is one to finish.
    bool callAgain(Peer& peer);
    /// The same for one in which more is at stake, also when they have seen it.
    bool callBack(Peer& peer);
    /// Ends the match against the computer that the player has wished for, unless they have come.
    void callOff(const std::string& user, std::string_view wishId);
    MatchStore& store() { return store_; }
    Results& results() { return results_; }
    /// Null for a match that never was, or of which too little is left.
    Room* find(const std::string& id);
    /// Null also for a match that others play.
    Room* findFor(const std::string& player, const std::string& id);

private:
    /// The handicap of the computer, if one plays. A gentle one lays its finer cards aside.
    int goEasy(const MatchKind& kind, std::array<Player, 2>& players,
               const quill::Content& content) const;
    /// The same for the start of a session; or the last one, if it ended while the player was away.
    json::array unseen(const std::string& user);
    std::unique_ptr<Room> restore(const std::string& id);
    std::nullptr_t lose(const std::string& id, std::string_view reason);
    /// Tells once that the match is over.
    void end(Room& room);
    void giveUpOldest(const std::string& user);
    /// For what clients say of the match that they show.
    template <class Message>
    void add(void (Room::*method)(const std::string& user, const Message& message));
    Room* roomOf(const Peer& peer);
    /// Frees the matches that nobody looks at any more, and mends those that couldn't be kept.
    void tidy();
    bool isWanted(Room& room) const;
    bool isThere(const std::string& user) const;
    void call(Peer& peer, const Room& room) const;
    void tell(const std::string& match, const std::string& user, std::string_view route,
              json::object message);
    void charge(const std::string& user, double seconds);

    void comeBack(Peer& peer);
    void getMatch(Peer& peer, const wire::GetMatch& message);
    void enter(Peer& peer, const wire::EnteredMatch& message);
    void redeem(Peer& peer, const wire::RedeemMatch& message);

    const Machine& machine_;
    Database& database_;
    Sockets& sockets_;
    Accounts& accounts_;
    Versions& versions_;
    MatchStore store_;
    Results results_;
    Handicaps handicaps_;
    platform::Random random_;
    RoomHost host_;
    std::map<std::string, std::unique_ptr<Room>, std::less<>> rooms_;
    /// The match that each player's client shows: most of its messages name none.
    std::map<std::string, std::string, std::less<>> shown_;
    /// Until when the matches that counted have used up each player's time.
    std::map<std::string, double> busyUntil_;
    platform::Lifetime life_;
};

}  // namespace server
