/*
 * Drawing removes the front of the list; an empty deck gives an empty name and stays as it is.
 */
#include "rules/state/cards/PlayerDeck.h"

namespace quill {

void PlayerDeck::fields(Fields& field) {
    field("owner", owner);
    field("spells", cards_);
}

std::string PlayerDeck::flush() {
    if (cards_.empty()) return {};
    std::string top = std::move(cards_.front());
    cards_.erase(cards_.begin());
    return top;
}

}  // namespace quill
