#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Received.h"
#include "platform/data/Json.h"
#include "server/matches/LoggedMatch.h"
#include "server/matches/PlayerLine.h"
#include "server/matches/StartingHands.h"
#include "server/matches/TurnClock.h"
#include "server/matches/Turns.h"

namespace server {

/// One match while somebody plays it: the board, both players' lines to it, their starting hands
/// and their turns.
class Room {
public:
    /// Throws Damaged.
    Room(const RoomHost& host, const MatchStore::Entry& entry,
         std::shared_ptr<const quill::Content> content);
    ~Room();

    const std::string& id() const { return match_.id(); }
    const MatchRecord& record() const { return match_.record(); }
    /// False once something couldn't be kept: the board may be ahead of what the store knows.
    bool isWhole() const { return match_.isWhole(); }
    /// The name of the lesson or puzzle; empty for an ordinary match.
    const std::string& scenario() const { return record().scenario; }
    /// Whether a rank or a prize of a tournament is at stake.
    bool isSerious() const { return record().isRanked || record().isSealed; }
    /// Whether whoever stays away from their turn for too long loses it.
    bool isLostByAbsence() const { return isSerious() && !clock_.isResting(); }
    /// The players who are no computer.
    std::vector<std::string> people() const;
    bool isPlayer(std::string_view user) const;
    bool isComputer(std::string_view user) const { return lines_.of(user).isComputer(); }
    /// Whether a client of the player has shown it.
    bool hasEntered(std::string_view user) const { return lines_.of(user).hasEntered(); }
    /// The winner's id, "tie", or empty while nobody has won.
    std::string winner() { return match_.winner(); }
    /// Whether it brings the player anything: they had time to play it, and whoever gave up did so
    /// after some turns.
    bool counts(const std::string& user);
    bool hadTime(const std::string& user) { return countsFrom(user) <= now(); }
    /// When the player has had enough time for it, by Clock::seconds().
    double countsFrom(const std::string& user);
    /// Whether the player did more than to end their turns.
    bool isPlayedBy(const std::string& user) const { return match_.isPlayedBy(user); }
    bool isGivenUp() const { return match_.isGivenUp(); }
    bool isDeserted() const { return match_.isDeserted(); }

    /// The match as the player's lists name it.
    json::object recordFor(const std::string& user) const { return lines_.of(user).record(); }
    /// The answer to a client that wants to show the match.
    wire::MatchLoaded describe(const std::string& user);
    /// A client shows the match now.
    void enter(const std::string& user);
    /// A client has a new connection; what was on its way through the old one may be lost.
    void comeBack(const std::string& user) { lines_.of(user).comeBack(); }
    /// Whoever hasn't chosen when the time is over keeps the cards.
    void pick(const std::string& user, const wire::ReplacePicks& message);
    void act(const std::string& user, const json::object& message);
    void surrender(const std::string& user);
    /// A serious match is lost for whoever stays away from their turn for longer than a line
    /// breaks.
    void endWhenLeft();
    /// Tells the user again what a player did.
    void resend(const std::string& user, const wire::RequestBacklog& message);
    /// The user says that the time of the opponent's turn is over, and which action of theirs they
    /// wait for.
    void endSilentTurn(const std::string& user, const wire::ForceSwitchTurn& message);
    /// The user's client knows a winner, and here is none yet.
    void seekEnd(const std::string& user) { lines_.of(user).seekLost(); }
    /// What the user looks at while they think.
    void showInterface(const std::string& user, const wire::InterfaceEvent& event);
    void showEmote(const std::string& user, const wire::SendEmote& emote);

    /// The state as it is now.
    const quill::MatchData& state() { return match_.board(); }
    /// The whole match, to be watched again.
    wire::RecordedMatch replay() const { return match_.replay(); }

private:
    double now() const;
    /// A client of the player shows the match.
    PlayerLine& hear(const std::string& user);
    void begin();
    void tellOver();

    const RoomHost& host_;
    LoggedMatch match_;
    TurnClock clock_;
    PlayerLines lines_;
    StartingHands hands_;
    Turns turns_;
    double openedAt_ = now();
    bool isTold_ = false;  // that it is over
};

}  // namespace server
