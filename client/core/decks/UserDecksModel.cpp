/*
 * Keeps the player's decks as shared pointers, so whoever got one from getDeck or all sees later
 * edits to it. Setting, adding and removing send DECKS_UPDATED. Ranked results, quantity limits
 * and the clearing on a change of user send nothing.
 */
#include "client/core/decks/UserDecksModel.h"

#include "client/framework/identity/UserEvent.h"

namespace quill {

INJECTABLE(UserDecksModel)

void UserDecksModel::postConstruct() { listen(UserEvent::CHANGED, &UserDecksModel::forget); }

void UserDecksModel::setData(std::vector<Deck> decks) {
    decks_ = std::move(decks);
    send(CardsEvent::DECKS_UPDATED);
}

void UserDecksModel::add(const Deck& deck) {
    // A known id leaves the deck that is held untouched and sends no event.
    if (getDeck(deck->id)) return;
    decks_.push_back(deck);
    send(CardsEvent::DECKS_UPDATED);
}

UserDecksModel::Deck UserDecksModel::getDeck(std::string_view id) const {
    const auto found =
        std::ranges::find_if(decks_, [&](const Deck& deck) { return deck->id == id; });
    return found == decks_.end() ? nullptr : *found;
}

void UserDecksModel::remove(std::string_view id) {
    std::erase_if(decks_, [&](const Deck& deck) { return deck->id == id; });
    send(CardsEvent::DECKS_UPDATED);
}

void UserDecksModel::loadRankedResults(const wire::RankedResults& results) {
    const Deck deck = getDeck(results.deckId.value_or(""));
    if (!deck) return;
    // Fields the server left out become 0 or false here, so earlier values don't survive.
    deck->placementMatchCount = results.placementMatchCount.value_or(0);
    deck->isPlacementsComplete = results.isPlacementsComplete.value_or(false);
    deck->stars = results.deckStars.value_or(0);
    deck->rank = results.deckRank.value_or(0);
}

void UserDecksModel::constrainQuantity(std::string_view card, std::int32_t quantity) {
    for (const Deck& deck : decks_) deck->constrainQuantity(card, quantity);
}

}  // namespace quill
