#pragma once

#include <string>

#include "client/core/decks/UserDeck.h"
#include "client/ui/list/List.h"
#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class DeckSelectDataLoader;
class DrawDeck;
class GameMode;
class GameModesModel;
class NewMatchDeckList;
class StartMatchModel;
class WindowController;

/// Lets the player choose the deck for the match that is prepared in StartMatchModel. Who opens it
/// may say `allowClose`, `noLegacy` and `forbidDefault`, and take the choice by `onDeckSelected`, a
/// function of the deck's id. It tells CANCELLED only when the player closes it without a choice.
class DeckSelectPopup : public ViewComponent {
public:
    static constexpr const char* COVER = "background/qm_choose_deck_popup.png";

    bool isClosing() const override { return isClosing_; }

protected:
    void init() override;
    void compose() override;
    void abandon() override;

private:
    void refresh();
    void onTapped(const ItemTouch& touch);
    void select(const UserDeck& deck);
    void cancelChoice();
    void close();
    const GameMode* mode();

    Inject<DeckSelectDataLoader> deckLoader_;
    Inject<DrawDeck> drawDeck_;
    Inject<GameModesModel> modes_;
    Inject<NewMatchDeckList> list_;
    Inject<StartMatchModel> start_;
    Inject<WindowController> windows_;
    std::string version_;  // of the content, as the decks have it
    List<UserDeck> decks_;
    bool isClosing_ = false;
};

/// Lets the player choose by which rules to play against a friend. It tells the choice
/// (WindowResult::MODE_SELECTED) before it closes.
class GameModePopup : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    Inject<GameModesModel> modes_;
};

}  // namespace quill
