/*
 * Measures how much the worth of cards decides a draft: it plays quick matches between a deck that
 * the draft table completes and one picked by chance from the same table's offers, then prints win
 * rates. Each match takes its dice, seats and board from its number and adds its result to shared
 * tallies under one lock. Matches without a winner enter no tally.
 */
#include "labs/match/DraftBalance.h"

#include <fmt/core.h>

#include <map>
#include <mutex>

#include "labs/match/QuickMatch.h"
#include "rules/state/content/Content.h"
#include "server/draft/DraftTable.h"

namespace lab {

namespace {

constexpr server::Planner::Skill QUICK = {.seconds = 0.03, .width = 2, .ends = 2, .foresight = 1};
constexpr std::size_t FACTIONS = 3;

server::Deck buildByChance(const server::DraftTable& table, platform::Random& random) {
    server::Deck deck;
    while (deck.teams.size() < FACTIONS) {
        const auto offer = table.offerTeams(deck.teams, random);
        deck.teams.push_back(offer[random.below(offer.size())]);
    }
    // The offer depends on the deck so far, so it is asked for anew after each pick; an empty one
    // ends the loop.
    for (auto offer = table.offerCards(deck, random); !offer.cards.empty();
         offer = table.offerCards(deck, random)) {
        const std::string& card = offer.cards[random.below(offer.cards.size())];
        deck.cards.insert(deck.cards.end(), std::size_t(offer.copies), card);
    }
    return deck;
}

struct Share {
    int won = 0;
    int all = 0;
};

}  // namespace

int measureDrafts(int matches) {
    const SharedContent content = loadContent();
    const server::DraftTable table(*content->tables());
    std::mutex mutex;
    Share byWorth;
    std::map<std::string, Share> factions;
    forEachMatch(matches, [&](int number) {
        platform::Random random(std::uint64_t(number) + 1);
        server::Deck worthy;
        table.complete(worthy, FACTIONS, random);
        const server::Deck other = buildByChance(table, random);
        // Seats alternate with the number, so that the advantage of a seat evens out.
        const int seat = number % 2;  // of the worthy one
        const server::Deck* decks[] = {seat == 0 ? &worthy : &other, seat == 0 ? &other : &worthy};
        QuickMatch match(content, *decks[0], *decks[1], std::uint64_t(number));
        Computer players[2];
        for (Computer& player : players) player.skill = QUICK;
        const int winner = match.playOut(std::ref(players[0]), std::ref(players[1]));
        if (winner < 0) return;
        const std::lock_guard lock(mutex);
        ++byWorth.all;
        byWorth.won += winner == seat;
        for (int i = 0; i < 2; ++i) {
            for (const std::string& team : decks[i]->teams) {
                // A faction in both decks counts twice, once as won and once as lost, which pulls
                // its rate towards one half.
                ++factions[team].all;
                factions[team].won += winner == i;
            }
        }
    });
    for (const auto& [team, share] : factions) {
        fmt::print("{:<10} {:.2f} of {}\n", team, double(share.won) / share.all, share.all);
    }
    fmt::print("by_worth={:.2f} matches={}\n", double(byWorth.won) / std::max(1, byWorth.all),
               byWorth.all);
    return 0;
}

}  // namespace lab
