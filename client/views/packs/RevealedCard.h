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
    /// A small one has a large title and no text.
    HeldCard make(const std::string& entry, const std::string& version, double scale,
                  bool isSmall = false) const;

private:
    Inject<CardPool> cards_;
    Inject<LocalizationRepository> texts_;
    Inject<SpellModel> spells_;
};

}  // namespace quill
