#include "server/matches/DeckBook.h"

#include <algorithm>

#include "core/game/match/JsonLists.h"
#include "platform/data/Json.h"
#include "platform/data/Numbers.h"

namespace server {

namespace {

/// "squire,3" are three squires.
void addCards(const json::value& entry, std::vector<std::string>& cards) {
    const std::string text = client::toPlainText(entry);
    const auto comma = text.find(',');
    const int count = comma == text.npos ? 1 : platform::toInt32(text.substr(comma + 1));
    cards.insert(cards.end(), std::max(count, 0), text.substr(0, comma));
}

}  // namespace

DeckBook::DeckBook(const json::object& tables) {
    const json::value& rows = platform::member(tables, "DefaultDeck");
    if (!rows.is_array()) return;
    for (const json::value& row : rows.get_array()) {
        Deck deck{.id = client::toPlainText(platform::member(row, "name")),
                  .teams = client::readTexts(platform::member(row, "team")),
                  .isForComputer = client::toFlag(platform::member(row, "ai"))};
        if (const auto* cards = platform::member(row, "cards").if_array()) {
            for (const json::value& entry : *cards) addCards(entry, deck.cards);
        }
        if (!deck.cards.empty()) decks_.push_back(std::move(deck));
    }
}

const Deck* DeckBook::find(std::string_view id) const {
    const auto found = std::ranges::find(decks_, id, &Deck::id);
    return found == decks_.end() ? nullptr : &*found;
}

const Deck* DeckBook::ofTeam(std::string_view team) const {
    const auto found = std::ranges::find_if(
        decks_, [&](const Deck& deck) { return !deck.teams.empty() && deck.teams[0] == team; });
    if (found != decks_.end()) return &*found;
    return decks_.empty() ? nullptr : &decks_.front();
}

}  // namespace server
