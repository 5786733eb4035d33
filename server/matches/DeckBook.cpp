#include "server/matches/DeckBook.h"

#include <algorithm>

#include "base/JsonLists.h"
#include "platform/data/Json.h"
#include "server/matches/TableRows.h"

namespace server {

DeckBook::DeckBook(const json::object& tables) {
    const json::value& rows = platform::member(tables, "DefaultDeck");
    if (!rows.is_array()) return;
    for (const json::value& row : rows.get_array()) {
        Deck deck{.id = quill::toPlainText(platform::member(row, "name")),
                  .teams = quill::readTexts(platform::member(row, "team")),
                  .cards = readCards(platform::member(row, "cards")),
                  .isForComputer = quill::toFlag(platform::member(row, "ai"))};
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
