#include "client/core/decks/DefaultDeckModel.h"

namespace quill {

INJECTABLE(DefaultDeckModel)

void DefaultDeck::fields(Fields& field) {
    field("name", name);
    field("label", label);
    field("ai", ai);
    field("dev", dev);
    field("ordinal", ordinal);
    field("team", teams_);
    field("castle", castle);
    field("cards", cards_);
}

}  // namespace quill
