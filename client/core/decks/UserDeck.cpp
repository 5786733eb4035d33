/*
 * Names the stored fields of a deck and takes out cards copy by copy.
 */
#include "client/core/decks/UserDeck.h"

namespace quill {

void UserDeck::fields(Fields& field) {
    field("_id", id);
    Listed::fields(field);
    field("teams", teams_);
    field("cards", cards_);
}

void UserDeck::remove(std::string_view card) {
    const auto found = std::ranges::find(cards_, card);
    if (found != cards_.end()) cards_.erase(found);
}

void UserDeck::constrainQuantity(std::string_view card, std::int32_t quantity) {
    // With 3 copies and a quantity of 1, two are removed; with fewer copies than allowed, none.
    for (auto surplus = std::ranges::count(cards_, card) - quantity; surplus > 0; --surplus) {
        remove(card);
    }
}

}  // namespace quill
