#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "base/Inject.h"

namespace quill {

class CardPool;
class CardSprite;
class DeckEditorModel;
class DrawCard;
class FilteredCards;
class LocalizationRepository;
class NewCardsModel;
class SpellModel;
class UserCardsModel;
struct CardOptions;

/// Draws cards as the collection shows them: how many the player has, or could still add to the
/// deck that is edited, and which are new.
class DrawCollectionCard {
public:
    std::shared_ptr<CardSprite> build(const std::string& name, const std::string& version) const;
    void update(CardSprite& card, const std::string& name, const std::string& version) const;

private:
    std::int32_t countOf(const std::string& name) const;
    CardOptions optionsFor(const std::string& name) const;
    void mark(CardSprite& card) const;

    Inject<CardPool> pool_;
    Inject<DeckEditorModel> editor_;
    Inject<DrawCard> draw_;
    Inject<FilteredCards> shown_;
    Inject<LocalizationRepository> texts_;
    Inject<NewCardsModel> newCards_;
    Inject<SpellModel> spells_;
    Inject<UserCardsModel> cards_;
};

}  // namespace quill
