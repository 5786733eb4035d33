#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "client/controller/BusDispatcher.h"
#include "client/core/collection/UserCard.h"

namespace quill {

class CardModel;
class DialogPopupController;
class MetaGameConfig;
class MyCardsViewStateModel;
class SortCards;
class SpellModel;
class UserCardsModel;
class UserDeck;
class UserDecksModel;
struct DeckSelection;
struct StateChange;

/// The deck that the player edits, and the rules by which cards go into it and out again.
class DeckEditorModel : public BusDispatcher {
public:
    void postConstruct();

    /// Null when none is edited.
    std::shared_ptr<UserDeck> current() const;
    const std::string& currentId() const { return id_; }
    void setCurrentName(const std::string& name);

    /// The owned cards that may be in the deck, with the copies that aren't in it yet. There can be
    /// none left, or less than none.
    std::vector<UserCard> getUnusedCards();
    /// How many copies of the card could still be added, whatever else forbids it.
    std::int32_t getUnusedQuantity(const std::string& card) const;
    /// Whether the card joins no deck of two factions, as this one is.
    bool isTooProud(std::string_view card);
    /// One entry for each card that is in it, by cost and title.
    std::vector<UserCard> getCurrentDeck();
    std::int32_t countUnits();
    /// Adds a copy. In a full deck it takes the place of its twin, or the player hears why not.
    void swapCollectionCard(const std::string& card);
    /// Takes a copy out.
    void swapDeckCard(const std::string& card);
    /// Has it saved if it isn't yet as the server knows it.
    void saveWhenChanged();

    bool saveOnBack = false;  // the deck has changed since it was saved
    std::string cmsVersion;   // of the cards on the screen

private:
    void onSelect(const DeckSelection& selected);
    void onSwitch(const StateChange& change);
    void saveSoon();
    void onDecksUpdated();
    void onChanged();
    bool fits(const UserDeck& deck, std::string_view card);
    std::int32_t copiesOf(const UserDeck& deck, std::string_view card);

    Inject<CardModel> rows_;
    Inject<DialogPopupController> dialogs_;
    Inject<MetaGameConfig> config_;
    Inject<MyCardsViewStateModel> view_;
    Inject<SortCards> order_;
    Inject<SpellModel> spells_;
    Inject<UserCardsModel> cards_;
    Inject<UserDecksModel> decks_;
    std::string id_;
};

}  // namespace quill
