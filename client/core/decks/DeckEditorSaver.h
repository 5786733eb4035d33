#pragma once

#include <string>
#include <vector>

#include "client/controller/BusDispatcher.h"

namespace platform {
class NativeStage;
}

namespace quill {

class AskForChange;
class DeckEditorModel;
class DeckEditorSaveRequests;
class MyCardsViewStateModel;
class SpellModel;
class UserDeck;
class UserDecksModel;

/// Saves the deck that the player edits, and deletes decks.
class DeckEditorSaver : public BusDispatcher {
public:
    void postConstruct();
    void deleteDeckConfirmed(const std::string& deckId);

private:
    void save();
    std::string nameOf(const UserDeck& deck) const;
    /// The factions of the deck, the one with the most cards first.
    std::vector<std::string> teamsOf(const UserDeck& deck);
    Chain<> deleteDeck(std::string deckId);

    Inject<DeckEditorModel> editor_;
    Inject<DeckEditorSaveRequests> requests_;
    Inject<MyCardsViewStateModel> view_;
    Inject<AskForChange> server_;
    Inject<SpellModel> spells_;
    Inject<UserDecksModel> decks_;
    Inject<platform::NativeStage> stage_;
};

}  // namespace quill
