#pragma once

#include <vector>

#include "economy/StoreItem.h"
#include "rules/state/content/CMSTableModel.h"

namespace quill {

/// What is in the decks of the shop, in every content version.
class CardBundleModel : public CMSTableModel<CardBundleItem, "CardBundleItem"> {
public:
    std::vector<const CardBundleItem*> getForDeck(std::string_view bundle,
                                                  std::string_view version);
};

}  // namespace quill
