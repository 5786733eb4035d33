#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/game/headless/HeadlessMatch.h"
#include "platform/data/Json.h"
#include "platform/data/Random.h"
#include "platform/events/Lifetime.h"
#include "server/Machine.h"
#include "server/matches/MatchStore.h"

namespace server {

class Workers;
struct Plan;

/// One match: it runs what its players do on a board of its own, tells each what the other did, and
/// keeps everything in its order. What the rules refuse has never happened.
class Room {
public:
    /// What it needs of the server.
    struct Host {
        const Machine& machine;
        MatchStore& store;
        Workers& workers;
        platform::Random& random;
        std::string payloadKey;
        /// To the player's client, if it shows this match.
        std::function<void(Room& room, const std::string& user, std::string_view route,
                           json::object message)>
            tell;
        /// Somebody has won, for the first time that anybody looks.
        std::function<void(Room& room)> over;
    };

    Room(Host& host, const MatchStore::Entry& entry,
         std::shared_ptr<const client::Content> content);
    ~Room();

    const std::string& id() const { return id_; }
    const json::object& record() const { return record_; }
    /// False once something couldn't be kept: the board may be ahead of what the store knows.
    bool isWhole() const { return isWhole_; }
    bool isPlayer(std::string_view user) const;
    bool isComputer(std::string_view user) const { return side(user).isComputer; }
    /// Whether a client of the player has shown it.
    bool hasEntered(std::string_view user) const { return side(user).hasEntered; }
    /// The winner's id, "tie", or empty while nobody has won.
    std::string winner();

    /// The match as the player's lists name it.
    json::object recordFor(const std::string& user) const;
    /// The answer to a client that wants to show the match.
    json::object describe(const std::string& user);
    /// A client shows the match now.
    void enter(const std::string& user);
    /// A client has a new connection; what was on its way through the old one may be lost.
    void comeBack(const std::string& user);
    /// For each card that was offered, 1 to have another one.
    void pick(const std::string& user, const std::vector<std::int32_t>& replace);
    /// Whoever hasn't chosen when the time is over keeps the cards.
    void endPicks();
    void act(const std::string& user, const json::object& message);
    void surrender(const std::string& user);
    /// Tells the user again what the other player did.
    void resend(const std::string& user, std::string_view fromUser, std::int32_t fromOrdinal);
    /// The user says that the time of the opponent's turn is over, and which action of theirs they
    /// wait for.
    void endSilentTurn(const std::string& user, std::int32_t expectedOrdinal);
    /// The user's client knows a winner, and here is none yet.
    void seekEnd(const std::string& user);
    void showInterface(const std::string& user, json::object message);
    void showEmote(const std::string& user, const std::string& emote, const std::string& piece);

    /// The state as it is now.
    const client::MatchData& state() { return board(); }
    /// The whole match, to be watched again.
    json::object replay() const;

private:
    struct Side {
        std::string id;
        bool isComputer = false;
        std::int32_t ordinal = 0;                    // of the next action
        std::map<std::int32_t, json::object> early;  // came before others that are missing
        json::object last;                           // action, as it was relayed
        bool hasEntered = false;
        bool owesBegin = false;  // the client waits for its first turn
        bool mayLack = false;    // the last actions, since the line broke
        double heardAt = 0;      // seconds
    };

    const Side& side(std::string_view user) const { return sides_[sides_[0].id == user ? 0 : 1]; }
    const Side& other(std::string_view user) const { return sides_[sides_[0].id == user ? 1 : 0]; }
    Side& side(std::string_view user) { return sides_[sides_[0].id == user ? 0 : 1]; }
    Side& other(std::string_view user) { return sides_[sides_[0].id == user ? 1 : 0]; }

    // What happened, as it is kept. Doing it again gives the same board.
    void keep(const json::object& event);
    bool repeat(const json::object& event);
    void takePicks(const json::object& event);
    void begin(const json::object& event);
    bool take(const json::object& action);
    /// All of them, as they were relayed. The store knows them, and is seldom asked.
    std::vector<json::object> actions() const;

    bool isPicking() const;
    bool isPicking(const std::string& user) const;
    void startPicks();
    void tellPicksClock(const Side& player);
    void keepAllPicks();
    json::object exchange(const std::string& user, const std::vector<std::int32_t>& replace);
    void tellPicks(const std::string& user, const std::string& ofWhom);
    json::object picksOf(const std::string& user, bool isOwn) const;
    void beginGame();
    void tellBegin(Side& player);

    bool isInOrder(Side& player, const json::object& message);
    void askForMissing(const Side& player);
    void actNow(Side& player, const json::object& message);
    void refuse(Side& player, json::object action);
    /// Whether the player has won because the other one gave up. They may act on until they hear of
    /// it.
    bool isGivenUpTo(const Side& player);
    void endTurn(Side& player, const json::object& message);
    void passTurn(Side& player, json::object action);
    /// Says whose action it is, and when it comes.
    void sign(json::object& action, const Side& player);
    void relay(const Side& from, const json::object& action);
    void tellAction(const std::string& user, json::object action);
    void afterwards();
    /// `seconds` of processor time are left to it in this turn.
    void letComputerPlay(double seconds);
    void playComputer(const Plan& plan, double secondsLeft);

    /// Without one, players take all the time that they need.
    bool hasClock() const;
    void startClock();
    std::int32_t secondsLeft() const;
    std::string hash();
    std::string encipher(const json::value& value) const;
    client::MatchData& board() { return match_.state(); }

    Host& host_;
    std::string id_;
    json::object record_;
    json::object state_;  // as it was before the first turn
    std::array<Side, 2> sides_;
    std::shared_ptr<const client::Content> content_;
    client::HeadlessMatch match_;
    std::size_t events_ = 0;
    bool isWhole_ = true;
    json::object firstLists_;  // the chance of the first turn
    int actionsInTurn_ = 0;
    bool hasBegun_ = false;
    bool isTold_ = false;  // that it is over
    double turnEndsAt_ = 0;
    double picksEndAt_ = 0;
    platform::Lifetime life_;
};

}  // namespace server
