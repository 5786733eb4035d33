#pragma once

#include <cstdint>

#include "base/Inject.h"

namespace quill {

class MetaGameConfig;

/// How many copies of a card are of use. The limits are the same for all cards.
class DeckCopyLimitStrategy {
public:
    /// Foils and other pictures of the card count, too.
    std::int32_t getForDeck() const;
    /// More of them aren't written, and can be swept up.
    std::int32_t getForCrafting() const;

private:
    Inject<MetaGameConfig> config_;
};

}  // namespace quill
