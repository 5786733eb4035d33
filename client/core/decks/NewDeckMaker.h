#pragma once

#include <string>
#include <vector>

#include "client/controller/BusDispatcher.h"
#include "wire/messages/Decks.h"

namespace quill {

class AskForChange;
class DialogPopupController;
class MetaGameConfig;
class UserDecksLoader;
class UserDecksModel;
class UserStoreTrackingModel;
class WindowController;

/// Lets the player choose the factions of a new deck, has the server make it, and opens it.
class NewDeckMaker : public BusDispatcher {
public:
    /// Unless the player has as many decks as they may have.
    void makeNew();
    /// The player has chosen.
    void teamsSelected(const std::vector<std::string>& teams, bool isStandardMode);

private:
    bool hasRoom();
    Chain<> create(wire::CreateDeck wish);

    Inject<DialogPopupController> dialogs_;
    Inject<MetaGameConfig> config_;
    Inject<AskForChange> server_;
    Inject<UserDecksLoader> loader_;
    Inject<UserDecksModel> decks_;
    Inject<UserStoreTrackingModel> tracking_;
    Inject<WindowController> windows_;
};

}  // namespace quill
