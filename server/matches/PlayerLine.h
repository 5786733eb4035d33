#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "platform/data/Json.h"
#include "wire/messages/Match.h"

namespace server {

class LoggedMatch;
class TurnClock;
struct RoomHost;

/// One player's line into a match: what they have yet to hear, and what they have yet to say.
class PlayerLine {
public:
    PlayerLine(const RoomHost& host, LoggedMatch& match, const TurnClock& clock, std::string user);

    const std::string& user() const { return user_; }
    bool isComputer() const;
    /// Whether a client of the player has shown the match.
    bool hasEntered() const { return hasEntered_; }

    // What they hear.
    template <class Message>
    void tell(Message message = {}) const {
        message.matchId = matchId();
        tell(Message::ROUTE, wire::write(std::move(message)));
    }
    /// An action as it may be told now.
    json::object timed(json::object action) const;
    /// What the other player has just done.
    void relay(const json::object& action) const;
    /// Tells again what a player did, from that number on.
    void tellAgain(std::string_view whose, std::int32_t fromOrdinal) const;
    /// What a player's client may have but the player not read.
    std::string encipher(const json::value& value) const;

    /// The client's board is no longer right, and has to be loaded anew.
    void demandReload();

    // Coming and going.
    /// The match as the player's lists name it.
    json::object record() const;
    /// The answer to a client that wants to show the match.
    wire::MatchLoaded describe();
    /// A client shows the match now.
    void enter();
    /// Which turn it is, once the starting hands are there.
    void tellTurn();
    /// A client has a new connection; what was on its way through the old one may be lost.
    void comeBack();

    // What they say.
    /// Whether it answers a question from before the match was loaded anew, and belongs to a board
    /// that the client has given up.
    bool isOutdated(const json::object& action) const;
    /// Whether it is the player's next action. One that comes too early waits for those before it.
    bool isNext(const json::object& action);
    std::optional<json::object> takeWaiting();
    /// Asks for the last actions, if they may have got lost.
    void seekLost();

    // Whether they are still there.
    void hear();
    bool wasHeardWithin(double seconds) const;
    /// The player has done something themselves, or come back.
    void showUp() { isAway_ = false; }
    /// A turn of theirs has passed without them. True when they haven't shown up since the last one
    /// that did.
    bool missTurn() { return std::exchange(isAway_, true); }

private:
    double now() const;
    const std::string& matchId() const;
    void tell(std::string_view route, json::object message) const;
    void askForMissing();

    const RoomHost& host_;
    LoggedMatch& match_;
    const TurnClock& clock_;
    std::string user_;
    std::map<std::int32_t, json::object> waiting_;  // by their numbers
    bool hasEntered_ = false;
    bool owesBegin_ = false;  // the client waits for its first turn
    bool owesReload_ = false;
    bool mayLack_ = false;     // the last actions, since the line broke
    bool isReloaded_ = false;  // since it was asked for missing actions
    double heardAt_ = 0;       // seconds
    bool isAway_ = false;
};

/// Both players of a match.
struct PlayerLines {
    std::array<PlayerLine, 2> each;

    PlayerLine& of(std::string_view user) { return each[each[0].user() == user ? 0 : 1]; }
    PlayerLine& other(std::string_view user) { return each[each[0].user() == user ? 1 : 0]; }
    const PlayerLine& of(std::string_view user) const {
        return each[each[0].user() == user ? 0 : 1];
    }
    const PlayerLine& other(std::string_view user) const {
        return each[each[0].user() == user ? 1 : 0];
    }
};

}  // namespace server
