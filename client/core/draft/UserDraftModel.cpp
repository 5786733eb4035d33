#include "client/core/draft/UserDraftModel.h"

#include <algorithm>

#include "client/core/collection/CardsEvent.h"
#include "client/core/collection/SortCards.h"
#include "client/core/draft/DraftGroupsModel.h"

namespace quill {

INJECTABLE(UserDraftModel)

void UserDraftModel::load(const Received& status, const std::string& version) {
    last_ = status;
    factions_ = status.texts("draft_teams");
    factionPicks_ = status.texts("draft_factionPick");
    const bool hasCards = status.has("draft_cardPick");
    const Received pick = status.record("draft_cardPick");
    cardPicks_ = pick.texts("cards");
    cardMulti_ = hasCards ? pick.whole("multi") : 1;
    deck_ = countCards(status.texts("draft_deckList"), *sorting_, version);
    if (status.has("cards")) {
        cards_ = countCards(status.texts("cards"), *sorting_, version);
        send(CardsEvent::CARDS_UPDATED);
    }
    if (status.has("gamesWonThisEvent")) gamesWonThisEvent = status.whole("gamesWonThisEvent");
    isWaitingForDeck_ = status.flag("waitingForConstructedDeck");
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
