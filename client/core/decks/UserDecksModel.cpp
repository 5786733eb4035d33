#include "client/core/decks/UserDecksModel.h"

namespace quill {

INJECTABLE(UserDecksModel)

void UserDeck::fields(Fields& field) {
    field("_id", id);
    field("label", label);
    field("castleName", castleName);
    field("isStandardMode", isStandardMode);
    field("isPlacementsComplete", isPlacementsComplete);
    field("placementMatchCount", placementMatchCount);
    field("placementRequired", placementRequired);
    field("stars", stars);
    field("rank", rank);
    field("defaultDeck", defaultDeck);
    field("isDev", isDev);
    field("teams", teams_);
    field("cards", cards_);
}

void UserDecksModel::setData(std::vector<Deck> decks) {
    decks_ = std::move(decks);
    send(CardsEvent::DECKS_UPDATED);
}

UserDecksModel::Deck UserDecksModel::getDeck(std::string_view id) const {
    const auto found =
        std::ranges::find_if(decks_, [&](const Deck& deck) { return deck->id == id; });
    return found == decks_.end() ? nullptr : *found;
}

void UserDecksModel::loadRankedResults(const Received& result) {
    const Deck deck = getDeck(result.text("deckId"));
    if (!deck) return;
    deck->placementMatchCount = result.whole("placementMatchCount");
    deck->isPlacementsComplete = result.flag("isPlacementsComplete");
    deck->stars = result.whole("deckStars");
    deck->rank = result.whole("deckRank");
}

void UserDecksModel::remove(std::string_view id) {
    std::erase_if(decks_, [&](const Deck& deck) { return deck->id == id; });
    send(CardsEvent::DECKS_UPDATED);
}

}  // namespace quill
