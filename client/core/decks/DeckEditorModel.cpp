/*
 * Edits the deck whose id was selected last, looking it up by that id for each action rather than
 * keeping the object. A change of cards or name sets saveOnBack and starts a two-second wait,
 * after which SILENT_SAVE asks for the save; choosing another deck or leaving the card screen asks
 * for it sooner. DeckEditorSaver clears the flag when it takes the deck over. Cards are looked up
 * in the content of cmsVersion, which is set from outside.
 */
#include "client/core/decks/DeckEditorModel.h"

#include <algorithm>
#include <utility>

#include "client/controller/DialogPopupController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/core/cards/CardModel.h"
#include "client/core/collection/MyCardsViewStateModel.h"
#include "client/core/collection/SortCards.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/content/MetaGameConfig.h"
#include "client/core/decks/UserDecksModel.h"
#include "economy/DeckRules.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"

namespace quill {

INJECTABLE(DeckEditorModel)

namespace {

/// The foil of a card, the card of a foil.
std::string twinOf(const std::string& card) {
    return GetCardInfo::isShinyFromName(card) ? GetCardInfo::getBaseSpellName(card)
                                              : std::string(GetCardInfo::SHINY) + card;
}

}  // namespace

void DeckEditorModel::postConstruct() {
    listen(CardsEvent::DECK_SELECT, &DeckEditorModel::onSelect);
    listen(CardsEvent::DECKS_UPDATED, &DeckEditorModel::onDecksUpdated);
    listen(StateEvent::SWITCH_STATE, &DeckEditorModel::onSwitch);
}

std::shared_ptr<UserDeck> DeckEditorModel::current() const { return decks_->getDeck(id_); }

void DeckEditorModel::setCurrentName(const std::string& name) {
    const auto deck = current();
    if (!deck || deck->label == name) return;
    deck->label = name;
    saveSoon();
}

void DeckEditorModel::onSelect(const DeckSelection& selected) {
    // A new deck opens by itself, however late the server has made it.
    saveWhenChanged();
    // The save above has to come before id_ changes, since the saver asks for current(). It leaves
    // the flag set when the old deck is gone, so the flag is cleared here, or the new deck would
    // pass for changed.
    saveOnBack = false;
    id_ = selected.id;
    view_->open(MyCardsViewStateModel::DECK_EDIT);
    send(CardsEvent::UPDATED);
}

/// They may have come anew from the server, after something has happened elsewhere.
void DeckEditorModel::onDecksUpdated() {
    if (view_->state() != MyCardsViewStateModel::DECK_EDIT) return;
    if (!current()) return view_->setState(MyCardsViewStateModel::MAIN);
    send(CardsEvent::UPDATED);
}

void DeckEditorModel::onSwitch(const StateChange& change) {
    if (change.state != States::MY_CARDS) saveWhenChanged();
}

void DeckEditorModel::saveWhenChanged() {
    if (saveOnBack) send(CardsEvent::SILENT_SAVE);
}

std::vector<UserCard> DeckEditorModel::getUnusedCards() {
    const auto deck = current();
    if (!deck) return {};
    std::vector<UserCard> cards = cards_->all();
    std::erase_if(cards, [&](const UserCard& card) { return !fits(*deck, card.name); });
    for (const UserCard& used : getCurrentDeck()) {
        const auto found = std::ranges::find(cards, used.name, &UserCard::name);
        // With 2 copies owned and 3 in the deck this leaves -1, and the entry stays in the list.
        if (found != cards.end()) found->quantity -= used.quantity;
    }
    return cards;
}

std::int32_t DeckEditorModel::getUnusedQuantity(const std::string& card) const {
    const auto deck = current();
    const auto used = deck ? std::ranges::count(deck->getCardList(), card) : 0;
    return cards_->getQuantity(card) - static_cast<std::int32_t>(used);
}

bool DeckEditorModel::isTooProud(std::string_view card) {
    const auto deck = current();
    const Spell* spell = spells_->getSpell(card, cmsVersion);
    return deck && spell && DeckRules::isTooProud(*spell, deck->getTeams());
}

bool DeckEditorModel::fits(const UserDeck& deck, std::string_view card) {
    const Spell* spell = spells_->getSpell(card, cmsVersion);
    return spell && DeckRules::fits(*spell, rows_->get(card, cmsVersion), deck.getTeams(),
                                    deck.isStandardMode);
}

std::vector<UserCard> DeckEditorModel::getCurrentDeck() {
    const auto deck = current();
    if (!deck) return {};
    // This is the deck's own list, not a copy: cards without a spell vanish from the deck itself,
    // and the next save sends the sorted list. That alone doesn't mark the deck as changed.
    auto& list = deck->getCardList();
    // Nobody could take out what the screen can't show.
    std::erase_if(list, [this](const auto& card) { return !spells_->getSpell(card, cmsVersion); });
    order_->sortDeck(list, cmsVersion);
    return order_->count(list, cmsVersion);
}

std::int32_t DeckEditorModel::countUnits() {
    std::int32_t units = 0;
    for (const UserCard& card : getCurrentDeck()) {
        // The spell can't be null here, as getCurrentDeck has just thrown out the cards without
        // one.
        if (spells_->getSpell(card.name, cmsVersion)->isUnit) units += card.quantity;
    }
    return units;
}

std::int32_t DeckEditorModel::copiesOf(const UserDeck& deck, std::string_view card) {
    const auto sourceOf = [this](std::string_view name) {
        const Spell* spell = spells_->getSpell(name, cmsVersion);
        return spell ? GetCardInfo::getSourceNameFromSpell(*spell) : std::string();
    };
    // Cards are compared by source name, so different cards with the same source count together.
    // Unknown cards share the empty name, which is why swapCollectionCard first makes sure that
    // its card has a spell.
    return static_cast<std::int32_t>(
        std::ranges::count(deck.getCardList(), sourceOf(card), sourceOf));
}

void DeckEditorModel::swapCollectionCard(const std::string& card) {
    const auto deck = current();
    if (!deck || !spells_->getSpell(card, cmsVersion)) return;
    const bool isEnough = copiesOf(*deck, card) >= config_->individualSpellLimit;
    const bool isFull = std::ssize(deck->getCardList()) >= config_->deckSizeMinimum;
    // At either limit the card can only come in for one copy of its twin, which leaves the size of
    // the deck as it is: 2 copies of the twin become 1. Without a twin nothing changes, and the
    // copy limit is the reason given when both apply.
    if (isEnough || isFull) {
        const std::string twin = twinOf(card);
        if (!std::ranges::count(deck->getCardList(), twin)) {
            dialogs_->basic(isEnough ? localeText("deckEditor.dialog.cardLimit",
                                                  {std::to_string(config_->individualSpellLimit)})
                                     : localeText("deckEditor.dialog.maxSize",
                                                  {std::to_string(config_->deckSizeMinimum)}));
            return;
        }
        deck->remove(twin);
    }
    deck->add(card);
    onChanged();
}

void DeckEditorModel::swapDeckCard(const std::string& card) {
    const auto deck = current();
    if (!deck) return;
    deck->remove(card);
    onChanged();
}

// Nobody knows when the window closes or the power fails, so whoever goes on changing the deck has
// it saved all the same.
void DeckEditorModel::saveSoon() {
    constexpr double SECONDS = 2;
    // The old flag decides, so changes during the wait don't start it again: those made at 0, 1
    // and 1.9 seconds are saved together at 2.
    if (std::exchange(saveOnBack, true)) return;
    restart(SECONDS, &DeckEditorModel::saveWhenChanged);
}

void DeckEditorModel::onChanged() {
    saveSoon();
    send(CardsEvent::UPDATED);
}

}  // namespace quill
