#include "labs/match/ReadyMade.h"

#include <fmt/core.h>

#include <algorithm>
#include <fstream>

#include "base/JsonLists.h"
#include "labs/match/CardWorth.h"
#include "labs/match/DeckMatches.h"
#include "platform/data/Json.h"
#include "rules/state/content/Content.h"
#include "tests/support/Rules.h"

namespace lab {

namespace {

constexpr int ALIKE = 20;          // cards that two ready-made decks of a faction may share
constexpr int STRAYS = 15;         // cards of no faction in a ready-made deck
constexpr std::size_t LINE = 120;  // letters

CardWorth measure(const SharedContent& content, int matches, std::uint64_t seed) {
    const CardWorth worth = learnCards(content, matches, seed);
    printCards(findCards(*content->tables()), worth);
    return worth;
}

/// Exchanges cards of the ready-made decks for better ones. Everybody has these decks, so their
/// legends stay as they are, most of their cards are of their faction, and no two become the same.
class ReadyMade {
public:
    ReadyMade(const json::object& tables, const CardWorth& worth)
        : tables_(tables), worth_(worth), cards_(findCards(tables)) {}

    std::vector<server::Deck> build() const {
        std::vector<server::Deck> decks = server::DeckBook(tables_).all();
        for (bool isBetter = true; isBetter;) {
            isBetter = false;
            for (server::Deck& deck : decks) {
                const auto sibling = std::ranges::find_if(decks, [&](const server::Deck& other) {
                    return other.teams == deck.teams && other.id != deck.id;
                });
                isBetter |= improve(deck, countCopies(sibling->cards));
            }
        }
        return decks;
    }

private:
    bool isLegend(const std::string& card) const { return cards_.at(card).category == "legendary"; }

    /// By how many cards a deck is beyond what it may share, or have of no faction.
    int excess(const std::map<std::string, int>& copies,
               const std::map<std::string, int>& sibling) const {
        int shared = 0;
        int strays = 0;
        for (const auto& [card, number] : copies) {
            const auto same = sibling.find(card);
            if (same != sibling.end()) shared += std::min(number, same->second);
            if (cards_.at(card).team.empty()) strays += number;
        }
        return std::max(shared - ALIKE, 0) + std::max(strays - STRAYS, 0);
    }

    /// Makes the one exchange that gains most, if any does.
    bool improve(server::Deck& deck, const std::map<std::string, int>& sibling) const {
        const std::map<std::string, int> copies = countCopies(deck.cards);
        const int before = excess(copies, sibling);
        std::map<std::string, int> best;
        double most = 0;
        for (const auto& [worse, number] : copies) {
            for (const auto& [better, known] : cards_) {
                const double gain = worth_.of(better) - worth_.of(worse);
                if (gain <= most || isLegend(worse) || isLegend(better)) continue;
                if (!mayJoin(known, deck.teams)) continue;
                std::map<std::string, int> changed = copies;
                if (--changed[worse] == 0) changed.erase(worse);
                if (++changed[better] > COPIES || excess(changed, sibling) > before) continue;
                most = gain;
                best = std::move(changed);
            }
        }
        if (best.empty()) return false;
        deck.cards = listCopies(best);
        return true;
    }

    const json::object& tables_;
    const CardWorth& worth_;
    Cards cards_;
};

/// The content's table of them, with the cards in the order of theirs.
std::string toTable(const std::vector<server::Deck>& decks, const json::object& tables) {
    std::string text = "[\n";
    for (std::size_t i = 0; i < decks.size(); ++i) {
        text += fmt::format(
            "  {{\"name\": \"{}\", \"ordinal\": {}, \"team\": [\"{}\"], "
            "\"castle\": \"{}\",\n",
            decks[i].id, i + 1, decks[i].teams.front(), decks[i].castle);
        std::string line = "    \"cards\": [";
        std::map<std::string, int> copies = countCopies(decks[i].cards);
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

int measureCards(int matches, std::uint64_t seed) {
    measure(loadContent(), matches, seed);
    return 0;
}

int writeReadyMade(int matches, std::uint64_t seed) {
    const SharedContent content = loadContent();
    const CardWorth worth = measure(content, matches, seed);
    const auto decks = ReadyMade(*content->tables(), worth).build();
    std::ofstream(test::contentFolder() / "game/DefaultDeck.json")
        << toTable(decks, *content->tables());
    return 0;
}

}  // namespace lab
