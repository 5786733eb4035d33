#include "client/core/store/CardBundleModel.h"

namespace quill {

INJECTABLE(CardBundleModel)

void CardBundleItem::fields(Fields& field) {
    field("name", name);
    field("bundle_name", bundle_name);
    field("item", item);
    field("quantity", quantity);
    field("notInDeck", notInDeck);
    field("deckOnly", deckOnly);
}

std::vector<const CardBundleItem*> CardBundleModel::getForDeck(std::string_view bundle,
                                                               std::string_view version) {
    std::vector<const CardBundleItem*> cards;
    for (const CardBundleItem& card : table(version).rows) {
        if (card.bundle_name == bundle) cards.push_back(&card);
    }
    return cards;
}

}  // namespace quill
