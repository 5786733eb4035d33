#pragma once

#include "client/core/decks/UserDeck.h"
#include "client/ui/list/List.h"
#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class GameMode;
class GameModesModel;
class NewMatchDeckList;
class StartMatchModel;

/// Lets the player choose the deck for the match that is prepared in StartMatchModel. Who opens it
/// may say `allowClose`, `noLegacy` and `forbidDefault`, and take the choice by `onDeckSelected`, a
/// function of the deck's id.
class DeckSelectPopup : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    void refresh();
    std::shared_ptr<platform::DisplayObject> drawTile(const UserDeck& deck);
    void select(const UserDeck& deck);
    const GameMode* mode();

    Inject<GameModesModel> modes_;
    Inject<NewMatchDeckList> list_;
    Inject<StartMatchModel> start_;
    List<UserDeck> decks_;
};

}  // namespace quill
