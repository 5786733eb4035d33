#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/Json.h"
#include "rules/play/HeadlessMatch.h"
#include "server/matches/MatchRecord.h"
#include "server/matches/MatchStore.h"
#include "wire/messages/Match.h"
#include "wire/messages/Replays.h"

namespace server {

class Witness;
struct RoomHost;

/// A match on a board of its own, and the log from which the same board can be had again. Each call
/// has kept what it did when it returns, so that nobody hears of anything that may get lost. What
/// the rules refuse has never happened, and of all else only what they made of it is kept and told:
/// a client may say whatever it likes.
class LoggedMatch {
public:
    /// All that has happened happens again. Throws Damaged.
    LoggedMatch(const RoomHost& host, const MatchStore::Entry& entry,
                std::shared_ptr<const quill::Content> content);

    const std::string& id() const { return id_; }
    const MatchRecord& record() const { return record_; }
    const std::shared_ptr<const quill::Content>& content() const { return content_; }
    /// False once something couldn't be kept: the board may be ahead of what the store knows.
    bool isWhole() const { return isWhole_; }
    const std::string& opponentOf(std::string_view user) const {
        return sides_[sides_[0].id == user ? 1 : 0].id;
    }
    bool isComputer(std::string_view user) const { return user == computer_; }
    /// The winner's id, "tie", or empty while nobody has won.
    std::string winner();

    // Before the first turn: the players choose the cards with which they begin.
    bool isPicking() const;
    bool isPicking(const std::string& user) const;
    const json::value& offer(const std::string& user) const;
    /// For each card that was offered, 1 to have another one.
    void pick(const std::string& user, const std::vector<std::int32_t>& replace);
    const json::object& firstHand(const std::string& user) const;
    const json::object& firstDeck(const std::string& user) const;

    void begin();
    bool hasBegun() const { return hasBegun_; }
    /// The wire::TurnChance of the first turn.
    const json::object& firstChance() const { return firstChance_; }
    /// The state with which clients begin that turn.
    json::object beginning() const;

    quill::MatchData& board() { return match_.state(); }
    /// Whether somebody has given up.
    bool isGivenUp() const;
    /// Whether that was done for them, since they stayed away.
    bool isDeserted() const;
    /// Whether the player did more than to end their turns.
    bool isPlayedBy(const std::string& user) const;
    /// What happened so far in the turn that is under way.
    json::object support();
    /// The number of the player's next action.
    std::int32_t ordinal(const std::string& user) const { return side(user).ordinal; }
    /// The player's last action, as the other one hears of it; empty before the first.
    const json::object& last(const std::string& user) const;
    /// How many there were in this turn.
    int actionsInTurn() const { return actionsInTurn_; }
    /// Those of both players, as the other one hears of them.
    const std::vector<json::object>& actions() const { return actions_; }

    /// False when the rules refuse it.
    bool act(const std::string& user, const json::object& message);
    /// Counts what the rules have refused, as its player did.
    void refuse(const std::string& user);
    /// Also deals what is left to chance in the next turn.
    void endTurn(const std::string& user, bool isFromTimer);

    /// The whole match, to be watched again.
    wire::RecordedMatch replay() const;

private:
    struct Side {
        std::string id;
        std::int32_t ordinal = 0;
        std::size_t last = 0;  // the place behind its last action
    };
    const Side& side(std::string_view user) const { return sides_[sides_[0].id == user ? 0 : 1]; }

    void keep(const json::object& event, const std::function<void()>& alongside = {});
    void repeat(const json::object& event);
    void repeatAction(const json::object& action);
    void takePicks(const json::object& event);
    void loadBoard();
    void takeBegin(const json::object& event);
    /// What every action says, whoever has sent it.
    wire::Deed stamp(const std::string& user);
    json::object refusal(const std::string& user);
    /// Null when the rules refuse it.
    quill::Action play(const std::string& user, const json::object& message);
    /// `action` is null for the end of a turn.
    void keepLast(const std::string& user, const Witness& witness, const quill::Action& action);
    void takeEnd(const std::string& user, json::object action);
    void note(json::object action);

    const RoomHost& host_;
    std::string id_;
    std::string computer_;  // its id, if one plays
    MatchRecord record_;
    json::object state_;  // as it was before the first turn
    std::array<Side, 2> sides_;
    std::shared_ptr<const quill::Content> content_;
    quill::HeadlessMatch match_;
    std::size_t events_ = 0;
    bool isWhole_ = true;
    json::object firstChance_;
    std::vector<json::object> actions_;
    int actionsInTurn_ = 0;
    bool hasBegun_ = false;
};

}  // namespace server
