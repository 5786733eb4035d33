/*
 * Searches for strong decks by evolution and reports how strong, how varied and how fast they are.
 * DeckSearch does the search in its constructor: it learns card worths, starts a deck for each
 * choice of one or two factions, and improves them round by round against the ready-made decks.
 * searchDecks then plays the best ones in full, tests decks built around the worst cards, and
 * prints a summary. tryDecks skips the search and plays decks read from a text file.
 */
#include "labs/match/Decks.h"

#include <fmt/core.h>

#include <algorithm>
#include <fstream>
#include <map>
#include <numeric>
#include <ranges>
#include <set>
#include <sstream>
#include <vector>

#include "labs/match/DeckMatches.h"
#include "rules/state/content/Content.h"
#include "server/content/TableRows.h"

namespace lab {

namespace {

constexpr int ROUND = 6;   // matches after which a deck is looked at again
constexpr int TRUST = 24;  // matches that the worth of its cards counts for
constexpr std::size_t MOST_CHANGES = 12;
constexpr std::size_t KEPT = 6;       // decks of the same factions
constexpr std::size_t BEST = 8;       // decks that are printed
constexpr int FINAL_MATCHES = 48;     // of each of them
constexpr int SURE_MATCHES = 192;     // of the one that wins most there
constexpr std::int32_t EARLY = 8;     // turns, before which no match should end
constexpr std::size_t DOUBTFUL = 40;  // cards that may not be worth having
constexpr int FIRST_MATCHES = 96;     // of a deck with such a card
constexpr int MORE_MATCHES = 384;     // if it won less than half of those

// The deck together with its record. surplus and played grow with each round it takes part in,
// while rating is worked out anew by keepBest().
struct Candidate {
    server::Deck deck;
    double surplus = 0;  // victories beyond what was to be expected
    int played = 0;
    double rating = 0;  // its share of victories, as far as known
};

/// What whole matches against the ready-made decks show.
struct Trials {
    std::vector<int> won;  // by deck
    std::vector<std::int32_t> turns;
};

// What follows the share is the form that tryDecks reads: the id, the factions, then each card
// with its number of copies.
void print(const server::Deck& deck, double share) {
    fmt::print("{:.2f} {}", share, deck.id);
    for (const std::string& team : deck.teams) fmt::print(" {}", team);
    for (const auto& [card, copies] : countCopies(deck.cards)) fmt::print(" {} {}", card, copies);
    fmt::print("\n");
}

Trials playWhole(const SharedContent& content, const std::vector<server::Deck>& decks, int matches,
                 int first = 0) {
    const server::DeckBook book(*content->tables());
    Trials trials{std::vector<int>(decks.size()), {}};
    const auto outcomes = playAll(matches * int(decks.size()), [&](int number) {
        // Two matches in a row meet the same opponent, and playDecks swaps who begins between
        // them. With 48 matches a deck, numbers 50 and 51 are both of deck 1 against opponent 1.
        const auto& other = book.all()[std::size_t(number % matches / 2) % book.all().size()];
        return playDecks(content, decks[std::size_t(number / matches)], other, first + number);
    });
    for (std::size_t number = 0; number < outcomes.size(); ++number) {
        // A draw counts as not won here, so the shares are of all matches.
        trials.won[number / std::size_t(matches)] += outcomes[number].won == 1;
        trials.turns.push_back(outcomes[number].turns);
    }
    // Callers read the median by index and find the early matches by binary search, and both need
    // this order.
    std::ranges::sort(trials.turns);
    return trials;
}

// Keeps a short list of candidates for each choice of factions, sorted by rating after each round,
// so that the front is the best. The members are set up in the order of their declaration, which
// matters: content_ feeds book_, cards_ and worth_, and worth_ must have learned before the first
// decks are built from it. After the constructor the search is finished and the public methods
// only read.
class DeckSearch {
public:
    DeckSearch(SharedContent content, int matches, std::uint64_t seed)
        : content_(std::move(content)),
          book_(*content_->tables()),
          dice_(seed),
          cards_(findCards(*content_->tables())),
          worth_(learnCards(content_, matches / 2, seed)) {
        // Factions come from the first team of each ready-made deck, and the set drops repeats.
        for (const server::Deck& deck : book_.all()) teams_.insert(deck.teams.front());
        for (const std::string& one : teams_) {
            addDeck({one});
            for (const std::string& other : teams_) {
                // The comparison takes each pair once and none twice over: 4 factions give 4
                // single decks and 6 pairs.
                if (one < other) addDeck({one, other});
            }
        }
        // The last quarter shows which of the decks are as good as they seem.
        for (int played = matches / 2, round = 0; played < matches; ++round)
            played += playRound(played < matches * 3 / 4 && round % 2 == 1);
    }

    /// Of all factions, the best first.
    std::vector<server::Deck> best() const {
        // One deck for each choice of factions, even if another choice has several that rate
        // higher. That keeps the printed decks varied.
        std::vector<const Candidate*> all;
        for (const auto& decks : kept_) all.push_back(&decks.front());
        std::ranges::stable_sort(all, std::greater(), &Candidate::rating);
        std::vector<server::Deck> decks;
        for (const Candidate* one : all) {
            if (decks.size() < BEST) decks.push_back(one->deck);
        }
        return decks;
    }

    void printCards() const {
        fmt::print("\nWhat a copy adds to the victories of 100:\n");
        lab::printCards(cards_, worth_);
    }

    /// For each of the cards that seem worst, the best deck that has all copies of it.
    std::vector<server::Deck> buildAroundWorst() const {
        std::vector<server::Deck> decks;
        for (const std::string& card :
             sortCards(cards_, worth_) | std::views::reverse | std::views::take(DOUBTFUL))
            decks.push_back(buildAround(card));
        return decks;
    }

private:
    // Starts from the best rated deck that the card may join and swaps copies in until it has
    // COPIES of it. Each one replaces a copy of the card with the lowest worth, so the size stays
    // the same: a deck that has 1 copy loses 2 others.
    server::Deck buildAround(const std::string& card) const {
        const Candidate* best = nullptr;
        for (const auto& decks : kept_) {
            const Candidate& one = decks.front();
            if (mayJoin(cards_.at(card), one.deck.teams) && (!best || one.rating > best->rating))
                best = &one;
        }
        server::Deck deck = best->deck;
        // findWorst prints the id, so the deck goes by the name of the card it tests.
        deck.id = card;
        std::map<std::string, int> copies = countCopies(deck.cards);
        // A reference into the map stays valid here. If the card is not in the deck yet, this adds
        // it with 0 copies.
        for (int& own = copies[card]; own < COPIES; ++own) {
            const std::string* worst = nullptr;
            for (const auto& [other, number] : copies) {
                // Cards already used up stay in the map with 0 and must be passed over, or their
                // count would go negative.
                if (number == 0 || other == card) continue;
                if (!worst || worth_.of(other) < worth_.of(*worst)) worst = &other;
            }
            --copies[*worst];
        }
        deck.cards = listCopies(copies);
        return deck;
    }

    /// Something to begin with.
    void addDeck(const std::vector<std::string>& teams) {
        const std::size_t size = book_.all().front().cards.size();
        kept_.push_back({{buildDeck(cards_, teams, size, worth_, dice_)}});
    }

    /// Changes some cards for such that may be worth more.
    server::Deck change(server::Deck deck) {
        std::map<std::string, int> copies = countCopies(deck.cards);
        // Each card is guessed once and keeps that value for all swaps below. Uncertain cards vary
        // more, so they get tried now and then even if their worth looks low.
        std::map<std::string, double> guess;
        for (const auto& [card, known] : cards_) {
            if (mayJoin(known, deck.teams)) guess[card] = worth_.guess(card, dice_);
        }
        // Up to 12 swaps of one copy each. The lowest guess among the cards in the deck goes out,
        // and the highest among those with fewer than COPIES comes in.
        for (std::size_t left = 1 + dice_.below(MOST_CHANGES); left > 0; --left) {
            const std::string* worst = nullptr;
            const std::string* best = nullptr;
            for (const auto& [card, value] : guess) {
                if (copies[card] > 0 && (!worst || value < guess[*worst])) worst = &card;
                if (copies[card] < COPIES && (!best || value > guess[*best])) best = &card;
            }
            // Stops before a swap that gains nothing. This also ends the loop when the same card
            // is both the worst and the best.
            if (guess[*best] <= guess[*worst]) break;
            --copies[*worst];
            ++copies[*best];
        }
        deck.cards = listCopies(copies);
        return deck;
    }

    // Picks who plays for a list: its front, or a changed copy of one of its first two decks,
    // which is added at the end. change() has made the new deck before emplace_back can move the
    // list, so parent is still valid then. The reference returned holds until the list grows or is
    // sorted.
    Candidate& choose(std::vector<Candidate>& decks, bool isNew) {
        if (!isNew) return decks.front();
        const server::Deck& parent = decks[dice_.below(2) % decks.size()].deck;
        return decks.emplace_back(Candidate{change(parent)});
    }

    // Plays ROUND matches for one candidate of each list, then scores them. The pointers in
    // players stay good until keepBest(), which sorts and shortens the lists and therefore has to
    // come last.
    int playRound(bool isNew) {
        std::vector<Candidate*> players;
        for (auto& decks : kept_) players.push_back(&choose(decks, isNew));
        const int matches = ROUND * int(players.size());
        // Everybody meets the same opponents in the same order, with the same chance.
        const auto meeting = [&](int number) {
            // Counts on from the matches a candidate already has. If player 2 has played 12,
            // number 14 is its meeting 14, while a new deck starts at 0. The meeting is also the
            // match number for playDecks, so it sets the seed and who begins.
            return players[std::size_t(number / ROUND)]->played + number % ROUND;
        };
        const auto other = [&](int number) -> const server::Deck& {
            const std::size_t decks = book_.all().size();
            const std::size_t next = std::size_t(meeting(number)) * 2;
            // Steps by two and shifts by one after each pass. With 4 opponents, meetings 0 to 7
            // are against 0, 2, 1, 3, 2, 0, 3 and 1, so each is met once at an even and once at an
            // odd meeting, which means from both seats.
            return book_.all()[(next + next / decks) % decks];
        };
        const auto outcomes = playAll(matches, [&](int number) {
            return playDecks(content_, players[std::size_t(number / ROUND)]->deck, other(number),
                             meeting(number));
        });
        for (int number = 0; number < matches; ++number) {
            const int won = outcomes[std::size_t(number)].won;
            Candidate& player = *players[std::size_t(number / ROUND)];
            const auto& cards = player.deck.cards;
            // The surplus is measured before learn() sees the result, or the match would already
            // be part of its own expectation. A draw counts as 0 victories here but isn't learned
            // from.
            player.surplus += std::max(won, 0) - worth_.chance(cards, other(number).cards);
            if (won >= 0) worth_.learn(cards, other(number).cards, won == 1);
        }
        // Only after the loop above, because other() works out the opponents from played and would
        // name the wrong ones.
        for (Candidate* player : players) player->played += ROUND;
        for (auto& decks : kept_) keepBest(decks);
        return matches;
    }

    /// What its cards promise against the ready-made decks.
    double expect(const server::Deck& deck) const {
        double expected = 0;
        for (const server::Deck& other : book_.all())
            expected += worth_.chance(deck.cards, other.cards);
        return expected / double(book_.all().size());
    }

    void keepBest(std::vector<Candidate>& decks) {
        for (Candidate& one : decks) {
            // The record counts little at first. With an expected 0.5 and a surplus of 3 after 12
            // matches, the rating is 0.5 + 3 / 36 = 0.58. Decks that sat out are rated again too,
            // since the worths of their cards may have changed.
            one.rating = expect(one.deck) + one.surplus / (one.played + TRUST);
        }
        // New decks stand at the end, so with equal ratings the stable sort leaves the older one
        // ahead.
        std::ranges::stable_sort(decks, std::greater(), &Candidate::rating);
        if (decks.size() > KEPT) decks.resize(KEPT);
    }

    SharedContent content_;
    server::DeckBook book_;
    platform::Random dice_;
    std::set<std::string> teams_;
    Cards cards_;
    CardWorth worth_;
    std::vector<std::vector<Candidate>> kept_;  // of the same factions, the best first
};

/// How often the worst of these decks wins.
double findWorst(const SharedContent& content, const std::vector<server::Deck>& decks) {
    const Trials first = playWhole(content, decks, FIRST_MATCHES);
    double worst = 1;
    fmt::print("\nThe cards that seem worst, and what the best deck with each wins:\n");
    for (std::size_t i = 0; i < decks.size(); ++i) {
        int won = first.won[i];
        int played = FIRST_MATCHES;
        // 47 of 96 leads to more matches, 48 doesn't. This spends time only on cards that may
        // really be weak.
        if (won * 2 < played) {
            won += playWhole(content, {decks[i]}, MORE_MATCHES, played).won.front();
            played += MORE_MATCHES;
        }
        // Both runs count together: 40 of 96 and then 180 of 384 make 220 / 480 = 0.46.
        const double share = double(won) / played;
        fmt::print("{:.2f} {}\n", share, decks[i].id);
        worst = std::min(worst, share);
    }
    return worst;
}

}  // namespace

int searchDecks(int matches, std::uint64_t seed) {
    const SharedContent content = loadContent();
    const DeckSearch search(content, matches, seed);
    const std::vector<server::Deck> best = search.best();
    const Trials trials = playWhole(content, best, FINAL_MATCHES);
    std::map<std::string, int> uses;
    for (std::size_t i = 0; i < best.size(); ++i) {
        print(best[i], double(trials.won[i]) / FINAL_MATCHES);
        // Adds one for each deck that has the card, whatever its number of copies.
        for (const auto& [card, copies] : countCopies(best[i].cards)) ++uses[card];
    }
    fmt::print("\nCards that are in more than a quarter of these decks:");
    int most = 0;
    for (const auto& [card, decks] : uses) {
        // BEST / 4 is 2, so a card is named from three decks on.
        if (decks > int(BEST) / 4) fmt::print(" {} {}", card, decks);
        most = std::max(most, decks);
    }
    fmt::print("\n");
    search.printCards();
    const double worst = findWorst(content, search.buildAroundWorst());
    // The best of several has had luck, too, so it plays once more.
    const auto winner = std::ranges::max_element(trials.won) - trials.won.begin();
    // Starts after the last number used for trials, so the winner gets new seeds instead of
    // repeating the matches that made it look best.
    const Trials sure = playWhole(content, {best[std::size_t(winner)]}, SURE_MATCHES,
                                  FINAL_MATCHES * int(best.size()));
    // best_deck is from the extra matches of the winner alone. The average, the median and the
    // early share are from the trials of all the best decks, where lower_bound counts the matches
    // shorter than EARLY turns.
    fmt::print(
        "best_deck={:.2f} average={:.2f} decks={} most_used_card={} worst_card={:.2f} "
        "median_turns={} early={:.3f}\n",
        double(sure.won.front()) / SURE_MATCHES,
        double(std::accumulate(trials.won.begin(), trials.won.end(), 0)) / FINAL_MATCHES /
            double(best.size()),
        best.size(), most, worst, trials.turns[trials.turns.size() / 2],
        double(std::ranges::lower_bound(trials.turns, EARLY) - trials.turns.begin()) /
            double(trials.turns.size()));
    return 0;
}

// Reads one deck from each line: the id, then faction names and cards in any order, each card
// followed by its number of copies. Any word found in the Team table is taken as a faction.
int tryDecks(const std::string& file, int matches) {
    std::vector<server::Deck> decks;
    const SharedContent content = loadContent();
    std::ifstream input(file);
    for (std::string line; std::getline(input, line);) {
        std::istringstream words(line);
        server::Deck deck;
        words >> deck.id;
        for (std::string word; words >> word;) {
            int copies = 0;
            if (server::findRow(*content->tables(), "Team", word)) {
                // If no number follows a card, the stream fails and the rest of the line is left
                // out, but the cards read before it stay.
                deck.teams.push_back(word);
            } else if (words >> copies) {
                deck.cards.insert(deck.cards.end(), std::size_t(copies), word);
            }
        }
        // Drops empty lines and those that name no cards.
        if (!deck.cards.empty()) decks.push_back(std::move(deck));
    }
    const Trials trials = playWhole(content, decks, matches);
    for (std::size_t i = 0; i < decks.size(); ++i) print(decks[i], double(trials.won[i]) / matches);
    fmt::print("median_turns={}\n", trials.turns[trials.turns.size() / 2]);
    return 0;
}

}  // namespace lab
