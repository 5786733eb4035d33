#include "client/core/store/CardBundleModel.h"

namespace quill {

INJECTABLE(CardBundleModel)

std::vector<const CardBundleItem*> CardBundleModel::getForDeck(std::string_view bundle,
                                                               std::string_view version) {
    auto cards = all(version);
    std::erase_if(cards, [&](const auto* card) { return card->bundle_name != bundle; });
    return cards;
}

}  // namespace quill
