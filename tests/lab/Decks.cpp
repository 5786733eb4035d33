#include "tests/lab/Decks.h"

#include <fmt/core.h>

#include <algorithm>
#include <fstream>
#include <map>
#include <numeric>
#include <set>
#include <sstream>
#include <vector>

#include "base/JsonLists.h"
#include "platform/data/Json.h"
#include "rules/content/Content.h"
#include "rules/match/MatchData.h"
#include "server/content/TableRows.h"
#include "tests/lab/CardWorth.h"
#include "tests/lab/QuickMatch.h"
#include "tests/support/Rules.h"

namespace lab {

namespace {

constexpr int COPIES = 3;   // of a card in a deck
constexpr int ROUND = 6;    // matches after which a deck is looked at again
constexpr int ENOUGH = 72;  // matches that tell how good a deck is
constexpr int TRUST = 24;   // matches that the worth of its cards counts for
constexpr std::size_t MOST_CHANGES = 12;
constexpr int SOME = 2;            // copies of a card that make a difference
constexpr std::size_t KEPT = 6;    // decks of each two factions
constexpr std::size_t BEST = 8;    // decks that are printed
constexpr int FINAL_MATCHES = 48;  // of each of them
constexpr int SURE_MATCHES = 192;  // of the one that wins most there
// Takes what looks best without a thought of the opponent, and gives up early: a third of the time.
constexpr server::Planner::Skill HASTY = {.seconds = 10, .width = 1, .ends = 1, .foresight = 0};
constexpr double CLEAR_LEAD = 30;
constexpr std::int32_t EARLY = 8;  // turns, before which no match should end
constexpr double CERTAINLY = 100;  // worth enough to be in a deck
constexpr int ALIKE = 26;          // cards that two ready-made decks of a faction may share
constexpr int STRAYS = 15;         // cards of no faction in a ready-made deck
constexpr std::size_t LINE = 120;  // letters

struct Candidate {
    server::Deck deck;
    double surplus = 0;  // victories beyond what was to be expected
    int played = 0;
    double rating = 0;  // its share of victories, as far as known
};

/// The cards that players build decks of, with their factions.
std::map<std::string, std::string> findCards(const json::object& tables) {
    std::map<std::string, std::string> cards;
    const json::value& rows = tables.at("Card");
    for (const json::value& row : rows.get_array()) {
        const std::string card = quill::toPlainText(platform::member(row, "spell_name"));
        cards[card] =
            quill::toPlainText(platform::member(*server::findRow(tables, "Spell", card), "team"));
    }
    return cards;
}

/// Three copies each of any cards that two factions may have.
server::Deck anyDeck(const std::map<std::string, std::string>& cards, std::size_t size,
                     platform::Random& dice) {
    std::set<std::string> factions;
    for (const auto& [card, team] : cards) factions.insert(team);
    factions.erase("");
    std::vector<std::string> teams(factions.begin(), factions.end());
    while (teams.size() > 2) teams.erase(teams.begin() + std::ptrdiff_t(dice.below(teams.size())));
    std::vector<std::string> pool;
    for (const auto& [card, team] : cards) {
        if (team.empty() || std::ranges::count(teams, team)) pool.push_back(card);
    }
    server::Deck deck{.id = "any", .teams = teams, .cards = {}};
    while (deck.cards.size() < size) {
        const auto card = pool.begin() + std::ptrdiff_t(dice.below(pool.size()));
        deck.cards.insert(deck.cards.end(), std::min<std::size_t>(COPIES, size - deck.cards.size()),
                          *card);
        pool.erase(card);
    }
    return deck;
}

struct Outcome {
    int won = -1;  // or 0 or 1
    std::int32_t turns = 0;
};

/// In the order of their numbers, whoever is ready first.
std::vector<Outcome> playAll(int matches, const std::function<Outcome(int number)>& play) {
    std::vector<Outcome> outcomes(std::size_t(matches), Outcome{});
    forEachMatch(matches, [&](int number) { outcomes[std::size_t(number)] = play(number); });
    return outcomes;
}

/// What whole matches against the ready-made decks show.
struct Trials {
    std::vector<int> won;  // by deck
    std::vector<std::int32_t> turns;
};

std::map<std::string, int> count(const std::vector<std::string>& cards) {
    std::map<std::string, int> counts;
    for (const std::string& card : cards) ++counts[card];
    return counts;
}

std::vector<std::string> list(const std::map<std::string, int>& copies) {
    std::vector<std::string> cards;
    for (const auto& [card, number] : copies) cards.insert(cards.end(), std::size_t(number), card);
    return cards;
}

void print(const server::Deck& deck, double share) {
    fmt::print("{:.2f} {}", share, deck.id);
    for (const std::string& team : deck.teams) fmt::print(" {}", team);
    for (const auto& [card, copies] : count(deck.cards)) fmt::print(" {} {}", card, copies);
    fmt::print("\n");
}

/// The number decides chance, and who begins.
Outcome play(const SharedContent& content, const server::Deck& deck, const server::Deck& other,
             int number, double clearLead) {
    const bool begins = number % 2 == 0;
    QuickMatch match(content, begins ? deck : other, begins ? other : deck, std::uint64_t(number));
    match.clearLead = clearLead;
    std::array<Computer, 2> players;
    for (Computer& player : players) player.skill = HASTY;
    const int winner = match.playOut(std::ref(players[0]), std::ref(players[1]));
    return {winner < 0 ? -1 : winner == (begins ? 0 : 1), match.state().turnCount};
}

Trials playWhole(const SharedContent& content, const std::vector<server::Deck>& decks, int matches,
                 int first = 0) {
    const server::DeckBook book(*content->tables());
    Trials trials{std::vector<int>(decks.size()), {}};
    const auto outcomes = playAll(matches * int(decks.size()), [&](int number) {
        const auto& other = book.all()[std::size_t(number % matches / 2) % book.all().size()];
        return play(content, decks[std::size_t(number / matches)], other, first + number, 0);
    });
    for (std::size_t number = 0; number < outcomes.size(); ++number) {
        trials.won[number / std::size_t(matches)] += outcomes[number].won == 1;
        trials.turns.push_back(outcomes[number].turns);
    }
    std::ranges::sort(trials.turns);
    return trials;
}

class DeckSearch {
public:
    DeckSearch(SharedContent content, std::uint64_t seed)
        : content_(std::move(content)),
          book_(*content_->tables()),
          dice_(seed),
          cards_(findCards(*content_->tables())) {
        for (const server::Deck& deck : book_.all()) teams_.insert(deck.teams.front());
        for (const std::string& one : teams_) {
            for (const std::string& other : teams_) {
                if (one < other) kept_.push_back({{mix({one, other})}});
            }
        }
        for (const auto& [card, team] : cards_) {
            const json::object* spell = server::findRow(*content_->tables(), "Spell", card);
            if (quill::toPlainText(platform::member(*spell, "category")) == "legendary")
                legends_.insert(card);
        }
    }

    void run(int matches) {
        for (int played = 0, round = 0; played < matches; ++round) played += playRound(round);
    }

    /// Of all factions, the best first.
    std::vector<server::Deck> best() const {
        std::vector<const Candidate*> all;
        for (const auto& decks : kept_) all.push_back(&decks.front());
        std::ranges::stable_sort(all, std::greater(), &Candidate::rating);
        std::vector<server::Deck> decks;
        for (const Candidate* one : all) {
            if (decks.size() < BEST) decks.push_back(one->deck);
        }
        return decks;
    }

    /// The ready-made ones, with what is worth most by now. Everybody has them, so their legends
    /// stay as they are, most of their cards are of their faction, and no two become the same.
    std::vector<server::Deck> readyMade() const {
        std::vector<server::Deck> decks = book_.all();
        for (bool isBetter = true; isBetter;) {
            isBetter = false;
            for (server::Deck& deck : decks) {
                const auto sibling = std::ranges::find_if(decks, [&](const server::Deck& other) {
                    return other.teams == deck.teams && other.id != deck.id;
                });
                isBetter |= improve(deck, count(sibling->cards));
            }
        }
        return decks;
    }

    /// Each card with its worth, how sure that is, and the best deck that had some of it. Returns
    /// the worst of those decks.
    double printCards() const {
        fmt::print(
            "\nWhat a copy adds to the victories of 100, and the best deck with the card:\n");
        std::vector<std::pair<double, std::string>> sorted;
        for (const auto& [card, team] : cards_) sorted.emplace_back(worth_.of(card), card);
        std::ranges::sort(sorted, std::greater());
        double worst = 1;
        for (const auto& [worth, card] : sorted) {
            double best = 0;
            for (const server::Deck& deck : tried_) {
                if (std::ranges::count(deck.cards, card) >= SOME)
                    best = std::max(best, expect(deck));
            }
            fmt::print("{:+.1f} ±{:.1f} {:.2f} {} {}\n", 25 * worth, 25 * worth_.doubt(card), best,
                       card, cards_.at(card));
            worst = std::min(worst, best);
        }
        return worst;
    }

private:
    /// Something to begin with: half of the cards that the ready-made decks of both have.
    server::Deck mix(const std::vector<std::string>& teams) {
        server::Deck deck{.id = teams[0] + "_" + teams[1], .teams = teams, .cards = {}};
        std::vector<std::string> pool;
        for (const server::Deck& other : book_.all()) {
            if (std::ranges::count(teams, other.teams.front()))
                pool.insert(pool.end(), other.cards.begin(), other.cards.end());
        }
        const std::size_t size = book_.all().front().cards.size();
        while (deck.cards.size() < size) {
            const std::string& card = pool[dice_.below(pool.size())];
            if (std::ranges::count(deck.cards, card) < COPIES) deck.cards.push_back(card);
        }
        return deck;
    }

    /// By how many cards a ready-made deck is beyond what it may share, or have of no faction.
    int excess(const std::map<std::string, int>& copies,
               const std::map<std::string, int>& sibling) const {
        int shared = 0;
        int strays = 0;
        for (const auto& [card, number] : copies) {
            const auto same = sibling.find(card);
            if (same != sibling.end()) shared += std::min(number, same->second);
            if (cards_.at(card).empty()) strays += number;
        }
        return std::max(shared - ALIKE, 0) + std::max(strays - STRAYS, 0);
    }

    /// Makes the one exchange that gains most, if any does.
    bool improve(server::Deck& deck, const std::map<std::string, int>& sibling) const {
        const std::map<std::string, int> copies = count(deck.cards);
        const int before = excess(copies, sibling);
        std::map<std::string, int> best;
        double most = 0;
        for (const auto& [worse, number] : copies) {
            for (const auto& [better, team] : cards_) {
                const double gain = worth_.of(better) - worth_.of(worse);
                if (gain <= most || legends_.contains(worse) || legends_.contains(better)) continue;
                if (!team.empty() && team != deck.teams.front()) continue;
                std::map<std::string, int> changed = copies;
                --changed[worse];
                if (++changed[better] > COPIES || excess(changed, sibling) > before) continue;
                most = gain;
                best = std::move(changed);
            }
        }
        if (best.empty()) return false;
        deck.cards = list(best);
        return true;
    }

    /// Changes some cards for such that may be worth more, and tries one that was hardly tried.
    server::Deck change(server::Deck deck) {
        std::map<std::string, int> copies = count(deck.cards);
        std::map<std::string, double> guess;
        for (const auto& [card, team] : cards_) {
            if (team.empty() || std::ranges::count(deck.teams, team))
                guess[card] = worth_.guess(card, dice_);
        }
        const auto rarest = std::ranges::min_element(
            guess, {}, [this](const auto& entry) { return tries_[entry.first]; });
        rarest->second = CERTAINLY;
        for (std::size_t left = 1 + dice_.below(MOST_CHANGES); left > 0; --left) {
            const std::string* worst = nullptr;
            const std::string* best = nullptr;
            for (const auto& [card, value] : guess) {
                if (copies[card] > 0 && (!worst || value < guess[*worst])) worst = &card;
                if (copies[card] < COPIES && (!best || value > guess[*best])) best = &card;
            }
            if (guess[*best] <= guess[*worst]) break;
            --copies[*worst];
            ++copies[*best];
        }
        deck.cards = list(copies);
        for (const auto& [card, number] : copies) tries_[card] += number;
        return deck;
    }

    /// Every second time a new deck, else the best one again, until it is sure.
    Candidate& choose(std::vector<Candidate>& decks, int round) {
        if (round % 2 == 0 && decks.front().played < ENOUGH) return decks.front();
        const server::Deck& parent = decks[dice_.below(2) % decks.size()].deck;
        return decks.emplace_back(Candidate{tried_.emplace_back(change(parent))});
    }

    int playRound(int round) {
        std::vector<Candidate*> players;
        for (auto& decks : kept_) players.push_back(&choose(decks, round));
        const int matches = ROUND * int(players.size());
        // Everybody meets the same opponents in the same order, with the same chance.
        const auto meeting = [&](int number) {
            return players[std::size_t(number / ROUND)]->played + number % ROUND;
        };
        const auto other = [&](int number) -> const server::Deck& {
            const std::size_t decks = book_.all().size();
            const std::size_t next = std::size_t(meeting(number)) * 2;
            return book_.all()[(next + next / decks) % decks];
        };
        const auto outcomes = playAll(matches, [&](int number) {
            return play(content_, players[std::size_t(number / ROUND)]->deck, other(number),
                        meeting(number), CLEAR_LEAD);
        });
        for (int number = 0; number < matches; ++number) {
            const int won = outcomes[std::size_t(number)].won;
            Candidate& player = *players[std::size_t(number / ROUND)];
            const auto& cards = player.deck.cards;
            player.surplus += std::max(won, 0) - worth_.chance(cards, other(number).cards);
            if (won >= 0) worth_.learn(cards, other(number).cards, won == 1);
        }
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
            one.rating = expect(one.deck) + one.surplus / (one.played + TRUST);
        }
        std::ranges::stable_sort(decks, std::greater(), &Candidate::rating);
        if (decks.size() > KEPT) decks.resize(KEPT);
    }

    SharedContent content_;
    server::DeckBook book_;
    platform::Random dice_;
    std::set<std::string> teams_;
    std::map<std::string, std::string> cards_;  // with their factions
    std::set<std::string> legends_;
    std::vector<std::vector<Candidate>> kept_;  // of each two factions, the best first
    CardWorth worth_;
    std::map<std::string, int> tries_;  // copies in all decks so far
    std::vector<server::Deck> tried_;
};

/// The content's table of them, with the cards in the order of theirs.
std::string toTable(const std::vector<server::Deck>& decks, const json::object& tables) {
    std::string text = "[\n";
    for (std::size_t i = 0; i < decks.size(); ++i) {
        text += fmt::format("  {{\"name\": \"{}\", \"ordinal\": {}, \"team\": [\"{}\"],\n",
                            decks[i].id, i + 1, decks[i].teams.front());
        std::string line = "    \"cards\": [";
        std::map<std::string, int> copies = count(decks[i].cards);
        const char* gap = "";
        for (const json::value& row : tables.at("Card").get_array()) {
            const std::string card = quill::toPlainText(platform::member(row, "spell_name"));
            if (copies[card] == 0) continue;
            const std::string entry = fmt::format("\"{},{}\"", card, copies[card]);
            line += gap;
            if (line.size() + entry.size() + 3 > LINE) {
                text += line.substr(0, line.size() - 1) + "\n";
                line = "      ";
            }
            line += entry;
            gap = ", ";
        }
        text += line + (i + 1 < decks.size() ? "]},\n" : "]}\n");
    }
    return text + "]\n";
}

}  // namespace

int writeReadyMade(int matches, std::uint64_t seed) {
    const SharedContent content = loadContent();
    DeckSearch search(content, seed);
    search.run(matches);
    search.printCards();
    std::ofstream(test::contentFolder() / "game/DefaultDeck.json")
        << toTable(search.readyMade(), *content->tables());
    return 0;
}

int searchDecks(int matches, std::uint64_t seed) {
    const SharedContent content = loadContent();
    DeckSearch search(content, seed);
    search.run(matches);
    const std::vector<server::Deck> best = search.best();
    const Trials trials = playWhole(content, best, FINAL_MATCHES);
    std::map<std::string, int> uses;
    for (std::size_t i = 0; i < best.size(); ++i) {
        print(best[i], double(trials.won[i]) / FINAL_MATCHES);
        for (const auto& [card, copies] : count(best[i].cards)) ++uses[card];
    }
    fmt::print("\nCards that are in more than a quarter of these decks:");
    int most = 0;
    for (const auto& [card, decks] : uses) {
        if (decks > int(BEST) / 4) fmt::print(" {} {}", card, decks);
        most = std::max(most, decks);
    }
    const double worst = search.printCards();
    // The best of several has had luck, too, so it plays once more.
    const auto winner = std::ranges::max_element(trials.won) - trials.won.begin();
    const Trials sure = playWhole(content, {best[std::size_t(winner)]}, SURE_MATCHES,
                                  FINAL_MATCHES * int(best.size()));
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

int measureCards(int matches, std::uint64_t seed) {
    const SharedContent content = loadContent();
    const std::map<std::string, std::string> cards = findCards(*content->tables());
    const std::size_t size = server::DeckBook(*content->tables()).all().front().cards.size();
    const auto deal = [&](int number) {
        platform::Random dice(seed * 1'000'003 + std::uint64_t(number));
        const server::Deck one = anyDeck(cards, size, dice);
        return std::pair(one, anyDeck(cards, size, dice));
    };
    const auto outcomes = playAll(matches, [&](int number) {
        const auto [one, other] = deal(number);
        return play(content, one, other, number, CLEAR_LEAD);
    });
    CardWorth worth;
    for (int number = 0; number < matches; ++number) {
        const int won = outcomes[std::size_t(number)].won;
        const auto [one, other] = deal(number);
        if (won >= 0) worth.learn(one.cards, other.cards, won == 1);
    }
    std::vector<std::pair<double, std::string>> sorted;
    for (const auto& [card, team] : cards) sorted.emplace_back(worth.of(card), card);
    std::ranges::sort(sorted, std::greater());
    for (const auto& [value, card] : sorted) {
        fmt::print("{:+.1f} ±{:.1f} {} {}\n", 25 * value, 25 * worth.doubt(card), card,
                   cards.at(card));
    }
    return 0;
}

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
                deck.teams.push_back(word);
            } else if (words >> copies) {
                deck.cards.insert(deck.cards.end(), std::size_t(copies), word);
            }
        }
        if (!deck.cards.empty()) decks.push_back(std::move(deck));
    }
    const Trials trials = playWhole(content, decks, matches);
    for (std::size_t i = 0; i < decks.size(); ++i) print(decks[i], double(trials.won[i]) / matches);
    return 0;
}

}  // namespace lab
