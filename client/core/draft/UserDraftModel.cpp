/*
 * Keeps a tournament draft as the server last described it, plus picks added ahead of its answer.
 * Loading replaces the lists and sends the events; adding a card changes only the deck and sends
 * none.
 */
#include "client/core/draft/UserDraftModel.h"

#include <algorithm>

#include "client/core/collection/CardsEvent.h"
#include "client/core/collection/SortCards.h"

namespace quill {

INJECTABLE(UserDraftModel)

void UserDraftModel::load(const wire::DraftStatus& status, const std::string& version) {
    const std::vector<std::string> none;
    // addCard and addFaction leave this copy alone, so revertPick can load it again.
    last_ = status;
    factions_ = status.draft_teams.value_or(none);
    factionPicks_ = status.draft_factionPick.value_or(none);
    offer_ = status.draft_cardPick.value_or(wire::CardOffer());
    deck_ = sorting_->count(status.draft_deckList.value_or(none), version);
    // The cards and the win count keep their old values when the message leaves them out, while
    // the lists above become empty.
    if (status.cards) {
        cards_ = sorting_->count(*status.cards, version);
        send(CardsEvent::CARDS_UPDATED);
    }
    if (status.gamesWonThisEvent) gamesWonThisEvent = *status.gamesWonThisEvent;
    send(TOURNAMENT_UPDATE);
}

void UserDraftModel::addCard(const std::string& card, const std::string& version) {
    const auto found = std::ranges::find(deck_, card, &UserCard::name);
    if (found != deck_.end()) {
        ++found->quantity;
        return;
    }
    deck_.push_back({card, 1});
    sorting_->sortDeck(deck_, version, &UserCard::name);
}

}  // namespace quill
