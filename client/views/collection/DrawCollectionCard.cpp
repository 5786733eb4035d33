#include "client/views/collection/DrawCollectionCard.h"

#include <algorithm>

#include "client/core/collection/NewCardsModel.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/decks/DeckEditorModel.h"
#include "client/framework/localization/LocalizationRepository.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/CardSprite.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/collection/FilteredCards.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"

namespace quill {

INJECTABLE(DrawCollectionCard)

namespace {

constexpr double SCALE = 0.75;

}  // namespace

std::int32_t DrawCollectionCard::countOf(const std::string& name) const {
    return shown_->isForDeck() ? editor_->getUnusedQuantity(name) : cards_->getQuantity(name);
}

CardOptions DrawCollectionCard::optionsFor(const std::string& name) const {
    return {.quantity = std::max(0, countOf(name)), .quantityEvenNone = shown_->isForDeck()};
}

std::shared_ptr<CardSprite> DrawCollectionCard::build(const std::string& name,
                                                      const std::string& version) const {
    auto card = pool_->request(name, nullptr, optionsFor(name), version);
    card->setContainerScale(SCALE);
    card->setButtony(true);
    mark(*card);
    return card;
}

void DrawCollectionCard::update(CardSprite& card, const std::string& name,
                                const std::string& version) const {
    draw_->update(card, name, nullptr, optionsFor(name), version);
    mark(card);
}

void DrawCollectionCard::mark(CardSprite& card) const {
    const bool isMissing = countOf(card.spellName) <= 0;
    const bool isForDeck = shown_->isForDeck();
    const std::string rarity = spells_->getSpell(card.spellName, card.version)->category;
    card.showRarity(isMissing && !isForDeck ? texts_->getText("rarity." + rarity) : "", rarity);
    card.setUncollected(isMissing && !isForDeck);
    card.setDark(isForDeck && (isMissing || editor_->isTooProud(card.spellName)));
    card.setIsNew(newCards_->isNew(card.spellName));
}

}  // namespace quill
