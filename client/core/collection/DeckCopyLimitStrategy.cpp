/*
 * Reads both copy limits from MetaGameConfig on each call and keeps no copy of them here.
 */
#include "client/core/collection/DeckCopyLimitStrategy.h"

#include "client/core/content/MetaGameConfig.h"

namespace quill {

INJECTABLE(DeckCopyLimitStrategy)

std::int32_t DeckCopyLimitStrategy::getForDeck() const { return config_->individualSpellLimit; }
std::int32_t DeckCopyLimitStrategy::getForCrafting() const {
    return config_->cardSellStackThreshold;
}

}  // namespace quill
