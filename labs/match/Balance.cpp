/*
 * Measures how even the ready-made decks are by playing them against each other. measureBalance
 * lists the pairings and hands the match numbers to forEachMatch. The callback plays one match,
 * lets a Course look at the board after each move of a player, and adds the result to the one
 * shared Tally, which locks itself. The tables are printed from the Tally once the matches are
 * done, and the totals after that.
 */
#include "labs/match/Balance.h"

#include <fmt/core.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <mutex>
#include <set>
#include <vector>

#include "labs/match/QuickMatch.h"
#include "rules/state/content/Content.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/RangeStrategy.h"
#include "server/matches/computer/BoardValue.h"

namespace lab {

namespace {

// Wins out of the results added. rate() gives 0 instead of dividing by zero when there were none.
struct Share {
    void add(bool isWon) {
        won += isWon;
        ++all;
    }
    double rate() const { return all ? double(won) / all : 0; }

    int won = 0;
    int all = 0;
};

/// Looks at a match after each turn.
struct Course {
    void look(QuickMatch& match) {
        // Less than a small unit is no lead.
        constexpr double LEAD = 3;
        const double value = server::BoardValue(match, {}).of("first");
        // The earlier leader stays noted while the match is close, so values of 5, 1 and 4 make no
        // change, but 5, 1 and -4 make one.
        if (std::abs(value) < LEAD) return;
        const int leader = value > 0 ? 0 : 1;
        // The first leader only replaces the -1 and is no change.
        changes += leader_ >= 0 && leader != leader_;
        leader_ = leader;
    }

    int changes = 0;  // of who is ahead
    // Set by measureBalance when the match is over, not by look().
    bool isFromBeside = false;

private:
    int leader_ = -1;
};

/// Whether the winner stands right beside the other castle.
bool isBesideCastle(QuickMatch& match, int winner) {
    // The winner has to be 0 or 1 here, because it picks the names: 1 - winner is the loser, whose
    // castle is looked up. If none is found, the answer is false before a distance is measured.
    const std::string names[] = {"first", "second"};
    const quill::Piece castle = match.get<quill::GetMainBase>().findByOwner(names[1 - winner]);
    return castle && std::ranges::any_of(match.match().boardUnits(), [&](const quill::Piece& unit) {
               return unit->owner() == names[winner] &&
                      quill::RangeStrategy::getRangeDistance(unit, castle) == 1;
           });
}

/// What came out of many matches.
struct Tally {
    explicit Tally(std::size_t count)
        : decks(count), pairs(count, std::vector<Share>(count)), cards(count) {}

    void add(const std::array<std::size_t, 2>& seats, int winner, std::int32_t length,
             const std::array<Computer, 2>& players, const Course& course) {
        // Held until the function ends, so that matches which finish at the same time can't mix up
        // their counts.
        const std::lock_guard lock(mutex);
        turns.push_back(length);
        changes += course.changes;
        // A match without a winner counts for the turns and the lead changes but for no Share, so
        // all rates are of decided matches.
        if (winner < 0) return;
        fromBeside.add(course.isFromBeside);
        firstTurn.add(winner == 0);
        for (std::size_t seat = 0; seat < 2; ++seat) {
            const bool isWon = winner == int(seat);
            // The seats hold indices of decks. With seats {4, 1} and winner 0, deck 4 gets a win,
            // also in pairs[4][1], and deck 1 a loss, also in pairs[1][4].
            decks[seats[seat]].add(isWon);
            pairs[seats[seat]][seats[1 - seat]].add(isWon);
            for (const std::string& card : players[seat].played)
                cards[seats[seat]][card].add(isWon);
        }
    }

    std::mutex mutex;
    std::vector<Share> decks;
    std::vector<std::vector<Share>> pairs;
    std::vector<std::map<std::string, Share>> cards;  // by deck, where they were played
    Share firstTurn;
    Share fromBeside;  // castles that fell with a unit next to them
    int changes = 0;
    std::vector<std::int32_t> turns;
};

void print(const Tally& tally, const std::vector<server::Deck>& decks) {
    for (std::size_t i = 0; i < decks.size(); ++i) {
        fmt::print("{:<20} {:.2f} |", decks[i].id, tally.decks[i].rate());
        // Row i against column other: the two cells of a pairing add up to 1 before rounding, if a
        // match between them was decided.
        for (std::size_t other = 0; other < decks.size(); ++other) {
            if (other == i) {
                fmt::print("    -");
            } else {
                fmt::print(" {:.2f}", tally.pairs[i][other].rate());
            }
        }
        fmt::print("\n");
    }
    fmt::print("\nWon when played, and how often that was:\n");
    for (std::size_t i = 0; i < decks.size(); ++i) {
        fmt::print("{}\n", decks[i].id);
        // The set names a card once, however many copies the deck has.
        const std::set<std::string> names(decks[i].cards.begin(), decks[i].cards.end());
        for (const std::string& name : names) {
            const auto card = tally.cards[i].find(name);
            // A card that was not played in a decided match has no entry and is printed with 0.00
            // and 0.
            const Share share = card == tally.cards[i].end() ? Share() : card->second;
            fmt::print("  {:<24} {:.2f} {:>4}\n", name, share.rate(), share.all);
        }
    }
}

}  // namespace

int measureBalance(int matches) {
    const SharedContent content = loadContent();
    const server::DeckBook book(*content->tables());
    const std::vector<server::Deck>& decks = book.all();
    // Each pairing once and no deck against itself: 4 decks give 6 pairs.
    std::vector<std::array<std::size_t, 2>> pairs;
    for (std::size_t one = 0; one < decks.size(); ++one)
        for (std::size_t other = 0; other < one; ++other) pairs.push_back({one, other});

    Tally tally(decks.size());
    forEachMatch(matches * int(pairs.size()), [&](int number) {
        // The numbers run through the pairs in blocks. With 10 matches a pair, number 13 is match
        // 3 of pair 1, and as 3 is odd, the decks swap seats. The whole number is also the seed.
        std::array<std::size_t, 2> seats = pairs[std::size_t(number / matches)];
        if (number % matches % 2) std::swap(seats[0], seats[1]);
        QuickMatch match(content, decks[seats[0]], decks[seats[1]], std::uint64_t(number));
        std::array<Computer, 2> players;
        for (Computer& player : players) player.skill = BRIEF;
        Course course;
        const auto play = [&](Computer& player) {
            // The player acts first, so that the Course sees the board as the move left it.
            return [&](QuickMatch& board, const std::string& id) {
                player(board, id);
                course.look(board);
            };
        };
        const int winner = match.playOut(play(players[0]), play(players[1]));
        // A draw is sorted out first, as isBesideCastle can't take -1. This reads the final board,
        // so it comes after playOut, and add() needs the result.
        course.isFromBeside = winner >= 0 && isBesideCastle(match, winner);
        tally.add(seats, winner, match.state().turnCount, players, course);
    });
    print(tally, decks);

    const auto rates = [](const Share& share) { return share.rate(); };
    const auto [worst, best] = std::ranges::minmax_element(tally.decks, {}, rates);
    // In order for the median below, which is the upper one of the middle two if the count is
    // even: index 2 of 4.
    std::ranges::sort(tally.turns);
    fmt::print("best_deck={:.2f} worst_deck={:.2f} first_turn={:.2f} median_turns={}\n",
               best->rate(), worst->rate(), tally.firstTurn.rate(),
               tally.turns[tally.turns.size() / 2]);
    const auto isShort = [](std::int32_t turns) { return turns < 8; };
    // The first two figures are per match played, the last one is per match decided.
    fmt::print("before_8th={:.3f} lead_changes={:.1f} from_beside_the_castle={:.2f}\n",
               double(std::ranges::count_if(tally.turns, isShort)) / double(tally.turns.size()),
               double(tally.changes) / double(tally.turns.size()), tally.fromBeside.rate());
    return 0;
}

}  // namespace lab
