/*
 * Reads the ready-made decks from the content tables once, then finds them by id or faction. The
 * answers point into decks_, so they must not outlive the book.
 */
#include "server/matches/DeckBook.h"

#include <algorithm>

#include "economy/Card.h"
#include "economy/DefaultDeck.h"
#include "platform/data/Random.h"
#include "server/content/TableRows.h"

namespace server {

DeckBook::DeckBook(const json::object& tables) {
    for (const auto& row : loadRows<quill::DefaultDeck>(tables, "DefaultDeck")) {
        Deck deck{.id = row.name,
                  .teams = row.team,
                  .cards = quill::readCards(row.cards),
                  .castle = row.castle,
                  .isForComputer = row.ai};
        if (deck.castle.empty()) deck.castle = "neutral";
        // A row without cards is left out, so that no lookup can hand out an empty deck.
        if (!deck.cards.empty()) decks_.push_back(std::move(deck));
    }
}

const Deck* DeckBook::find(std::string_view id) const {
    const auto found = std::ranges::find(decks_, id, &Deck::id);
    return found == decks_.end() ? nullptr : &*found;
}

const Deck* DeckBook::draw(std::string_view team, std::string_view notThis,
                           platform::Random& random) const {
    std::vector<const Deck*> decks;
    for (const Deck& deck : decks_) {
        // Only the first faction of a deck counts: one of A and B is drawn for A, not for B.
        const bool isOfTeam = team.empty() || (!deck.teams.empty() && deck.teams[0] == team);
        if (isOfTeam && deck.id != notThis) decks.push_back(&deck);
    }
    // When leaving out notThis has emptied the list, ofTeam may give that same deck again. Null
    // comes only from an empty book.
    return decks.empty() ? ofTeam(team) : decks[random.below(decks.size())];
}

const Deck* DeckBook::ofTeam(std::string_view team) const {
    const auto found = std::ranges::find_if(
        decks_, [&](const Deck& deck) { return !deck.teams.empty() && deck.teams[0] == team; });
    if (found != decks_.end()) return &*found;
    return decks_.empty() ? nullptr : &decks_.front();
}

}  // namespace server
