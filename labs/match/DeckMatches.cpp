/*
 * Builds decks from estimated card worths, plays them against each other and learns the worths
 * from the results. learnCards runs the loop: chooseTeams and buildDeck make the decks of a round,
 * playAll plays them through playDecks, and the outcomes then go into a CardWorth that steers the
 * next round. The deck search uses the same helpers to build, play and count. Randomness comes
 * from a seed or a match number.
 */
#include "labs/match/DeckMatches.h"

#include <fmt/core.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <set>

#include "economy/DeckRules.h"
#include "platform/data/Json.h"
#include "rules/state/content/Content.h"
#include "rules/state/match/MatchData.h"
#include "server/content/CardTable.h"

namespace lab {

namespace {

// Seldom needs a hundredth of this time.
constexpr server::Planner::Skill HASTY = {.seconds = 0.25, .width = 1, .ends = 1, .foresight = 0};
constexpr int ROUND = 400;      // matches, after which players build new decks
constexpr double TASTE = 0.06;  // about as much as cards differ

// Leaves one or two factions, chosen by chance. Cards without a team put an empty name into the
// set, which must not be drawn as a faction.
std::vector<std::string> chooseTeams(const Cards& cards, platform::Random& dice) {
    std::set<std::string> factions;
    for (const auto& [card, known] : cards) factions.insert(known.team);
    factions.erase("");
    std::vector<std::string> teams(factions.begin(), factions.end());
    const std::size_t most = 1 + dice.below(2);
    while (teams.size() > most)
        teams.erase(teams.begin() + std::ptrdiff_t(dice.below(teams.size())));
    return teams;
}

}  // namespace

Cards findCards(const json::object& tables) {
    const server::CardTable table(tables);
    Cards cards;
    for (const json::value& row : tables.at("Card").get_array()) {
        const std::string card = quill::toPlainText(platform::member(row, "spell_name"));
        cards.emplace(card, *table.spell(card));
    }
    return cards;
}

bool mayJoin(const quill::Spell& card, const std::vector<std::string>& teams) {
    return quill::DeckRules::fits(card, nullptr, teams, false) &&
           !quill::DeckRules::isTooProud(card, teams);
}

// Each card that may join gets one guess, which holds for all its copies. The best guesses are
// taken first, and equal ones go by name, backwards.
server::Deck buildDeck(const Cards& cards, const std::vector<std::string>& teams, std::size_t size,
                       const CardWorth& worth, platform::Random& dice, double taste) {
    std::vector<std::pair<double, std::string>> liked;
    for (const auto& [card, known] : cards) {
        if (mayJoin(known, teams)) liked.emplace_back(worth.guess(card, dice, taste), card);
    }
    std::ranges::sort(liked, std::greater());
    server::Deck deck{.id = fmt::format("{}", fmt::join(teams, "_")), .teams = teams, .cards = {}};
    for (const auto& [guess, card] : liked) {
        // With a size of 40, the first 13 cards fill 39 places and the next gets a single copy.
        // After that the room is 0 and nothing more goes in. Too few fitting cards leave the deck
        // smaller.
        const std::size_t room = size - deck.cards.size();
        deck.cards.insert(deck.cards.end(), std::min<std::size_t>(COPIES, room), card);
    }
    return deck;
}

CardWorth learnCards(const SharedContent& content, int matches, std::uint64_t seed) {
    const Cards cards = findCards(*content->tables());
    // The first ready-made deck sets the size for all decks that are built.
    const std::size_t size = server::DeckBook(*content->tables()).all().front().cards.size();
    platform::Random dice(seed);
    CardWorth worth;
    // Only whole rounds are played, so 1000 matches become 1200.
    for (int played = 0; played < matches; played += ROUND) {
        std::vector<std::array<server::Deck, 2>> pairs(ROUND);
        for (auto& pair : pairs) {
            for (server::Deck& deck : pair)
                deck = buildDeck(cards, chooseTeams(cards, dice), size, worth, dice, TASTE);
        }
        // The worths stay untouched while a round is played. Adding played gives each match of the
        // run a number of its own, and so its own seed.
        const auto outcomes = playAll(ROUND, [&](int number) {
            const auto& [one, other] = pairs[std::size_t(number)];
            return playDecks(content, one, other, played + number);
        });
        for (std::size_t i = 0; i < pairs.size(); ++i) {
            const auto& [one, other] = pairs[i];
            // Learning goes by match number, not by which match ended first, as each update
            // depends on those before. Draws teach nothing.
            if (outcomes[i].won >= 0) worth.learn(one.cards, other.cards, outcomes[i].won == 1);
        }
    }
    return worth;
}

std::vector<std::string> sortCards(const Cards& cards, const CardWorth& worth) {
    std::vector<std::string> sorted;
    for (const auto& [card, known] : cards) sorted.push_back(card);
    // The map lists the cards by name, and the stable sort keeps that order among equal worths.
    std::ranges::stable_sort(sorted, std::greater(),
                             [&](const std::string& card) { return worth.of(card); });
    return sorted;
}

void printCards(const Cards& cards, const CardWorth& worth) {
    for (const std::string& card : sortCards(cards, worth)) {
        // Near an even match, a small step in the log-odds moves the chance by a quarter of it, so
        // by 25 victories in 100: a worth of 0.04 is printed as +1.0.
        fmt::print("{:+.1f} ±{:.1f} {} {}\n", 25 * worth.of(card), 25 * worth.doubt(card), card,
                   cards.at(card).team);
    }
}

std::map<std::string, int> countCopies(const std::vector<std::string>& cards) {
    std::map<std::string, int> copies;
    for (const std::string& card : cards) ++copies[card];
    return copies;
}

std::vector<std::string> listCopies(const std::map<std::string, int>& copies) {
    std::vector<std::string> cards;
    // The reverse of countCopies, except that the cards come out grouped by name. A count of 0
    // adds nothing.
    for (const auto& [card, number] : copies) cards.insert(cards.end(), std::size_t(number), card);
    return cards;
}

Outcome playDecks(const SharedContent& content, const server::Deck& deck, const server::Deck& other,
                  int number) {
    // Even numbers put deck in the first seat, odd ones other. In match 5 deck therefore sits in
    // seat 1, and winner 1 is returned as won = 1.
    const bool begins = number % 2 == 0;
    QuickMatch match(content, begins ? deck : other, begins ? other : deck, std::uint64_t(number));
    std::array<Computer, 2> players;
    for (Computer& player : players) player.skill = HASTY;
    // The references make the match use these two players rather than copies of them.
    const int winner = match.playOut(std::ref(players[0]), std::ref(players[1]));
    return {winner < 0 ? -1 : winner == (begins ? 0 : 1), match.state().turnCount};
}

std::vector<Outcome> playAll(int matches, const std::function<Outcome(int number)>& play) {
    std::vector<Outcome> outcomes(std::size_t(matches), Outcome{});
    // Each match writes only its own slot, which exists beforehand, so no lock is needed and the
    // order of finishing doesn't matter.
    forEachMatch(matches, [&](int number) { outcomes[std::size_t(number)] = play(number); });
    return outcomes;
}

}  // namespace lab
