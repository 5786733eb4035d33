#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "rules/play/HeadlessMatch.h"
#include "server/matches/DeckBook.h"
#include "server/matches/MatchNews.h"
#include "server/matches/MatchRecord.h"
#include "server/matches/Witness.h"
#include "server/matches/computer/Planner.h"

namespace lab {

using SharedContent = std::shared_ptr<const quill::Content>;

/// Enough to tell decks apart, and a tenth of what the server allows.
inline constexpr server::Planner::Skill BRIEF = {
    .seconds = 0.03, .width = 2, .ends = 2, .foresight = 1};

/// The game's own content.
SharedContent loadContent();

/// A whole match without a screen, in which each player does their turn at once.
class QuickMatch : public quill::HeadlessMatch {
public:
    /// Does all that a player wants to do in a turn.
    using Player = std::function<void(QuickMatch& match, const std::string& id)>;

    QuickMatch(const SharedContent& shared, const server::Deck& firstDeck,
               const server::Deck& secondDeck, std::uint64_t seed);

    /// 0 when the first player wins, 1 for the second; -1 for a tie, or when nobody does.
    int playOut(const Player& first, const Player& second);
    /// Does what the player wants, if the rules allow it.
    bool act(const std::string& id, const quill::Action& wish);

    /// What the players have done, as the server counts it; only when somebody wants to know.
    std::map<std::string, std::vector<server::Deed>> deeds;
    bool isWatched = false;

    SharedContent content;
    platform::Random chance;
    server::MatchRecord record;

private:
    std::optional<server::Witness> watch();
    void note(const server::Witness& before, const std::string& id, const quill::IAction* action);
    /// What the server's message brings at the end of a turn, for its last cards and the next one.
    void deal(std::int32_t ofTurn);
};

/// The computer opponent as the server runs it, and how long it thinks.
struct Computer {
    void operator()(QuickMatch& match, const std::string& id);

    server::Planner::Skill skill;
    server::Weights weights;
    double seconds = 0;  // of processor time
    double longest = 0;
    int turns = 0;
    int refused = 0;
    int idleGold = 0;              // left at the ends of its turns
    std::set<std::string> played;  // cards
};

/// Does anything that the rules allow.
void playAnything(QuickMatch& match, const std::string& id);
/// Takes the attack that does most, then the next one. Who can't attack walks toward the castle,
/// and gold goes into the most expensive card.
void playSingleAttacks(QuickMatch& match, const std::string& id);

/// Calls the function for each match from 0 on, on a few threads.
void forEachMatch(int matches, const std::function<void(int match)>& play);

}  // namespace lab
