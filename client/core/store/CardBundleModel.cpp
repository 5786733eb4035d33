#include "client/core/store/CardBundleModel.h"

namespace quill {

INJECTABLE(CardBundleModel)

std::vector<const CardBundleItem*> CardBundleModel::getForDeck(std::string_view bundle,
                                                               std::string_view version) {
    std::vector<const CardBundleItem*> cards;
    for (const CardBundleItem& card : table(version).rows) {
        if (card.bundle_name == bundle) cards.push_back(&card);
    }
    return cards;
}

}  // namespace quill
