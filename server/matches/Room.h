#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/Json.h"
#include "platform/data/Random.h"
#include "platform/events/Lifetime.h"
#include "server/Machine.h"
#include "server/matches/LoggedMatch.h"

namespace server {

class Workers;
struct Plan;

/// The players of one match: it brings what they do into its order, watches the clock, tells each
/// what the other one did, and lets the computer play.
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

    Room(Host& host, const MatchStore::Entry& entry, std::shared_ptr<const quill::Content> content);
    ~Room();

    const std::string& id() const { return match_.id(); }
    const json::object& record() const { return match_.record(); }
    /// False once something couldn't be kept: the board may be ahead of what the store knows.
    bool isWhole() const { return match_.isWhole(); }
    bool isPlayer(std::string_view user) const;
    bool isComputer(std::string_view user) const { return side(user).isComputer; }
    /// Whether a client of the player has shown it.
    bool hasEntered(std::string_view user) const { return side(user).hasEntered; }
    /// The winner's id, "tie", or empty while nobody has won.
    std::string winner() { return match_.winner(); }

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
    const quill::MatchData& state() { return board(); }
    /// The whole match, to be watched again.
    json::object replay() const { return match_.replay(); }

private:
    struct Side {
        std::string id;
        bool isComputer = false;
        std::map<std::int32_t, json::object> early;  // came before others that are missing
        bool hasEntered = false;
        bool owesBegin = false;   // the client waits for its first turn
        bool mayLack = false;     // the last actions, since the line broke
        bool isReloaded = false;  // since it was asked for missing actions
        double heardAt = 0;       // seconds
    };

    const Side& side(std::string_view user) const { return sides_[sides_[0].id == user ? 0 : 1]; }
    const Side& other(std::string_view user) const { return sides_[sides_[0].id == user ? 1 : 0]; }
    Side& side(std::string_view user) { return sides_[sides_[0].id == user ? 0 : 1]; }
    Side& other(std::string_view user) { return sides_[sides_[0].id == user ? 1 : 0]; }

    double now() const;

    void startPicks();
    void tellPicksClock(const Side& player);
    void keepAllPicks();
    void tellPicks(const std::string& user, const std::string& ofWhom);
    json::object picksOf(const std::string& user, bool isOwn) const;
    void beginGame();
    void tellBegin(Side& player);

    bool isInOrder(Side& player, const json::object& message);
    void askForMissing(Side& player);
    void actNow(const Side& player, const json::object& message);
    bool isTheirTurn(const Side& player, const json::object& message);
    void refuse(const Side& player, const json::object& message);
    /// Whether the player has won because the other one gave up. They may act on until they hear of
    /// it.
    bool isGivenUpTo(const Side& player);
    void endTurn(const Side& player, const json::object& message);
    void passTurn(const Side& player, json::object action);
    /// Tells the other player what this one has just done.
    void relay(const Side& from);
    void tellAction(const std::string& user, json::object action,
                    std::string_view route = "v2Action");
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
    quill::MatchData& board() { return match_.board(); }

    Host& host_;
    std::array<Side, 2> sides_;
    LoggedMatch match_;
    bool isTold_ = false;  // that it is over
    double turnEndsAt_ = 0;
    double picksEndAt_ = 0;
    platform::Lifetime life_;
};

}  // namespace server
