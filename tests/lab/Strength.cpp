/*
 * Measures how well the computer plays and how fast a match runs, by whole matches with equal
 * decks. In winsAgainst deck and seed depend only on the match number, so that opponents and
 * handicaps are measured on the same series. Each match has its own Computer, whose counts Effort
 * gathers under a lock. measureSpeed stands apart: it plays one match after the other without the
 * computer.
 */
#include "tests/lab/Strength.h"

#include <fmt/core.h>

#include <boost/json.hpp>
#include <ctime>
#include <mutex>

#include "rules/content/Content.h"
#include "rules/match/MatchData.h"
#include "tests/lab/QuickMatch.h"

namespace lab {

namespace {

/// What the computer needed for all its matches.
struct Effort {
    void add(const Computer& computer) {
        const std::lock_guard lock(mutex);
        seconds += computer.seconds;
        longest = std::max(longest, computer.longest);
        turns += computer.turns;
        refused += computer.refused;
    }

    std::mutex mutex;
    double seconds = 0;
    double longest = 0;
    int turns = 0;
    int refused = 0;
};

double winsAgainst(const QuickMatch::Player& opponent, int matches, Effort& effort,
                   const server::Planner::Skill& skill = {}) {
    const SharedContent content = loadContent();
    const server::DeckBook decks(*content->tables());
    std::atomic<int> won = 0;
    forEachMatch(matches, [&](int number) {
        // Matches 2k and 2k + 1 share a deck but change who begins: with 10 decks, matches 6 and 7
        // both use deck 3, and the computer begins only in 6.
        const server::Deck& deck = decks.all()[std::size_t(number / 2) % decks.all().size()];
        QuickMatch match(content, deck, deck, std::uint64_t(number));
        Computer computer{.skill = skill};
        const bool begins = number % 2 == 0;
        // std::ref keeps the counts in this computer. A copy would take them along, and effort
        // would get zeros.
        const int winner = begins ? match.playOut(std::ref(computer), opponent)
                                  : match.playOut(opponent, std::ref(computer));
        if (winner == (begins ? 0 : 1)) ++won;
        effort.add(computer);
    });
    return double(won) / matches;
}

}  // namespace

int measureStrength(int matches) {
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
        // The computer counts its own turns alone, so they are doubled for both sides: 900 turns
        // in 100 matches print as 18.
        fmt::print("handicap={} greedy={:.2f} turns={:.0f}\n", handicap, won,
                   2.0 * weaker.turns / matches);
    }
    return 0;
}

int measureSpeed(int matches) {
    const SharedContent content = loadContent();
    const server::DeckBook decks(*content->tables());
    std::string boards;
    const std::clock_t start = std::clock();
    for (int number = 0; number < matches; ++number) {
        const auto& deck = decks.all()[std::size_t(number) % decks.all().size()];
        QuickMatch match(content, deck, deck, std::uint64_t(number));
        match.playOut(playAnything, playAnything);
        boards += json::serialize(match.state().getRemoteValidationState());
    }
    const double seconds = double(std::clock() - start) / CLOCKS_PER_SEC;
    // The same rules and seeds end on the same boards, so a changed hash tells of changed play.
    fmt::print("ms_per_match={:.1f} boards={:x}\n", 1000 * seconds / matches,
               std::hash<std::string>()(boards));
    return 0;
}

}  // namespace lab
