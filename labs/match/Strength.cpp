/*
 * Measures how well the computer plays and how fast the rules run. Matches against a random and a
 * greedy opponent give its share of victories, first at its default skill and then, against the
 * greedy one, at each handicap. Simulated beginners then play ten matches each against a computer
 * whose handicap follows their results. These matches run on several threads, so totals are kept
 * behind a lock or in atomics; the speed is measured on a single thread.
 */
#include "labs/match/Strength.h"

#include <fmt/core.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <boost/json.hpp>
#include <ctime>
#include <mutex>

#include "labs/match/QuickMatch.h"
#include "rules/state/content/Content.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "server/matches/Handicaps.h"
#include "server/matches/computer/PlainCards.h"

namespace lab {

namespace {

/// What the computer needed for all its matches.
struct Effort {
    void add(const Computer& computer) {
        // Called by several workers at once, each with the computer of its own finished match.
        const std::lock_guard lock(mutex);
        seconds += computer.seconds;
        longest = std::max(longest, computer.longest);
        turns += computer.turns;
        refused += computer.refused;
        idleGold += computer.idleGold;
    }

    std::mutex mutex;
    double seconds = 0;
    double longest = 0;
    int turns = 0;
    int refused = 0;
    int idleGold = 0;
};

double winsAgainst(const QuickMatch::Player& opponent, int matches, Effort& effort,
                   const server::Planner::Skill& skill = {}) {
    const SharedContent content = loadContent();
    const server::DeckBook decks(*content->tables());
    std::atomic<int> won = 0;
    forEachMatch(matches, [&](int number) {
        // Two matches in a row use the same deck, and the computer begins the even one, so neither
        // deck nor seat favours it. With 3 decks, matches 4 and 5 use the last one, and 6 and 7
        // the first again.
        const server::Deck& deck = decks.all()[std::size_t(number / 2) % decks.all().size()];
        QuickMatch match(content, deck, deck, std::uint64_t(number));
        Computer computer{.skill = skill};
        const bool begins = number % 2 == 0;
        // Passed by reference, because a Player would otherwise hold a copy and the computer's
        // counts would be lost.
        const int winner = begins ? match.playOut(std::ref(computer), opponent)
                                  : match.playOut(opponent, std::ref(computer));
        if (winner == (begins ? 0 : 1)) ++won;
        effort.add(computer);
    });
    // Matches that nobody wins count as not won.
    return double(won) / matches;
}

/// Somebody new plays the ready-made decks against a computer that gets to know them.
int winsOfFirstTen(const SharedContent& content, const server::DeckBook& decks, int beginner) {
    const server::PlainCards plain(*content->tables());
    platform::Random dice(std::uint64_t(beginner) + 1);
    int handicap = server::MOST_HANDICAP;
    int wins = 0;
    for (int match = 0; match < 10; ++match) {
        const server::Deck& own = *decks.draw({}, {}, dice);
        // A copy, since its cards may be made plainer below while the deck book is shared by all
        // threads.
        server::Deck other = *decks.draw({}, own.id, dice);
        if (handicap >= server::PLAIN_HANDICAP) other.cards = plain.simplify(other.cards);
        const int seat = int(dice.below(2));
        QuickMatch board(content, seat == 0 ? own : other, seat == 0 ? other : own,
                         dice.below(1'000'000));
        Computer computer{.skill = server::skillWith(handicap)};
        const int winner = seat == 0 ? board.playOut(playSingleAttacks, std::ref(computer))
                                     : board.playOut(std::ref(computer), playSingleAttacks);
        // The seat is also the number of the winner if the beginner wins; -1 for no winner never
        // matches it.
        wins += winner == seat;
        const quill::Piece castle = board.get<quill::GetMainBase>().findByOwner(board.victor());
        // Goes by who won and by the health left to the winner's castle, or 0 if nobody won. The
        // result holds for the next match, so the ten have to be played in order.
        handicap =
            server::Handicaps::after(handicap, winner == seat, castle ? castle->health() : 0);
    }
    return wins;
}

/// How many of them have won none of their first ten matches, how many one, and so on.
void measureBeginners(int beginners) {
    const SharedContent content = loadContent();
    const server::DeckBook decks(*content->tables());
    // One count for each result from 0 to 10 victories.
    std::array<std::atomic<int>, 11> counts{};
    forEachMatch(beginners, [&](int beginner) {
        ++counts[std::size_t(winsOfFirstTen(content, decks, beginner))];
    });
    fmt::print("victories of beginners in their first ten matches:");
    int sum = 0;
    for (std::size_t wins = 0; wins < counts.size(); ++wins) {
        fmt::print(" {}", counts[wins].load());
        sum += int(wins) * counts[wins];
    }
    fmt::print(", on average {:.1f}\n", double(sum) / beginners);
}

}  // namespace

int measureStrength(int matches) {
    // Shared by both opponents, so the longest turn and the time per turn cover the two together.
    Effort effort;
    const double random = winsAgainst(playAnything, matches, effort);
    const double greedy = winsAgainst(playSingleAttacks, matches, effort);
    fmt::print("longest turn {:.3f} s, refused actions {}\n", effort.longest, effort.refused);
    fmt::print("random={:.2f} greedy={:.2f} cpu_s_per_turn={:.3f}\n", random, greedy,
               effort.seconds / effort.turns);
    for (int handicap = 1; handicap <= server::MOST_HANDICAP; ++handicap) {
        Effort weaker;
        const double won =
            winsAgainst(playSingleAttacks, matches, weaker, server::skillWith(handicap));
        // The computer counts its own turns alone, so they are doubled for the length of a match:
        // 300 turns in 20 matches make about 30.
        fmt::print("handicap={} greedy={:.2f} turns={:.0f} idle_gold={:.1f}\n", handicap, won,
                   2.0 * weaker.turns / matches, double(weaker.idleGold) / weaker.turns);
    }
    // A fifth of the matches, but at least 10: 60 matches give 12 beginners, 20 give 10.
    measureBeginners(std::max(matches / 5, 10));
    return 0;
}

int measureSpeed(int matches) {
    const SharedContent content = loadContent();
    const server::DeckBook decks(*content->tables());
    // Both sides play at random from the seed, without a time limit, so a number leads to the same
    // match each time.
    const auto play = [&](int number) {
        const auto& deck = decks.all()[std::size_t(number) % decks.all().size()];
        QuickMatch match(content, deck, deck, std::uint64_t(number));
        match.playOut(playAnything, playAnything);
        return json::serialize(match.state().getRemoteValidationState());
    };
    play(0);  // reads the tables of the content, which later matches share
    std::string boards;
    const std::clock_t start = std::clock();
    // Joins the last boards in the order of their numbers, so that one hash stands for them all
    // and a change in a single match shows in it.
    for (int number = 0; number < matches; ++number) boards += play(number);
    const double seconds = double(std::clock() - start) / CLOCKS_PER_SEC;
    fmt::print("ms_per_match={:.2f} boards={:x}\n", 1000 * seconds / matches,
               std::hash<std::string>()(boards));
    return 0;
}

}  // namespace lab
