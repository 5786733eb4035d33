#pragma once

#include <vector>

#include "base/Listed.h"
#include "rules/state/content/CMSTableModel.h"

namespace quill {

/// A card in a deck that the shop sells: one row of the content table "CardBundleItem".
class CardBundleItem : public Listed<CardBundleItem> {
public:
    std::string name;
    std::string bundle_name;
    std::string item;
    std::int32_t quantity = 0;
    bool notInDeck = false;
    bool deckOnly = false;
};
BOOST_DESCRIBE_STRUCT(CardBundleItem, (), (name, bundle_name, item, quantity, notInDeck, deckOnly))

/// What is in the decks of the shop, in every content version.
class CardBundleModel : public CMSTableModel<CardBundleItem> {
public:
    /// `bundle` is the `value` of what is for sale.
    std::vector<const CardBundleItem*> getForDeck(std::string_view bundle,
                                                  std::string_view version);

protected:
    std::string_view key() const override { return "CardBundleItem"; }
};

}  // namespace quill
