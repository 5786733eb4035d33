#pragma once

#include <string>

#include "client/core/decks/UserDeck.h"
#include "client/ui/Panel.h"
#include "client/ui/list/List.h"

namespace quill {

class DeckEditorModel;
class DrawDeck;
class MyCardsViewStateModel;
class NewDeckMaker;
class UserDecksModel;

/// The shelf with the player's decks, below the collection. It hangs at the lower left corner of
/// the screen; "ui-collection" and "ui-newgame-live" must be loaded.
class MyCardsDecksMenu : public Panel {
public:
    explicit MyCardsDecksMenu(std::string version) : version_(std::move(version)) {}
    void postConstruct();

    /// Draws all decks anew.
    void forceUpdate();

private:
    void update();

    Inject<DeckEditorModel> editor_;
    Inject<DrawDeck> draw_;
    Inject<MyCardsViewStateModel> view_;
    Inject<NewDeckMaker> maker_;
    Inject<UserDecksModel> decks_;
    std::string version_;
    List<UserDeck> list_;
};

}  // namespace quill
