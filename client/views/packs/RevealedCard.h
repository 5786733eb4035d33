#pragma once

#include <string>

#include "client/views/cards/HeldCard.h"

namespace quill {

class CardPool;
class LocalizationRepository;
class SpellModel;

/// Draws what was in a pack, with its rarity below. An entry is the name of a card or one of the
/// faces that DrawCard knows besides.
class RevealedCard {
public:
    /// On a small card the title is larger, and on a very small one there is no text.
    HeldCard make(const std::string& entry, const std::string& version, double scale) const;

private:
    Inject<CardPool> cards_;
    Inject<LocalizationRepository> texts_;
    Inject<SpellModel> spells_;
};

}  // namespace quill
