/*
 * Shows the player's decks in one row that scrolls sideways, with buttons for a new deck and for
 * crafting. update() copies the decks from the model, sorts them by label and gives them to the
 * list, at first and again at each DECKS_UPDATED. A tap on a deck changes nothing here: it sends
 * DECK_SELECT with the deck's id and leaves the rest to whoever listens.
 */
#include "client/views/decks/MyCardsDecksMenu.h"

#include <algorithm>

#include "client/core/collection/MyCardsViewStateModel.h"
#include "client/core/decks/DeckEditorModel.h"
#include "client/core/decks/NewDeckMaker.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/views/decks/DeckDisplay.h"
#include "client/views/decks/DrawDeck.h"

namespace quill {

INJECTABLE(MyCardsDecksMenu)

namespace {

constexpr const char* LOOK = "live";

// From the lower edge of the screen.
constexpr double RAIL_Y = -181;
constexpr double TILES_Y = -87;

constexpr double WIDTH = 1136;
constexpr double GAP = 12;
constexpr double LEFT = 10;
constexpr double ABOVE = 50;  // castles stand out

}  // namespace

void MyCardsDecksMenu::postConstruct() {
    editor_->cmsVersion = version_;
    list_ = addList<UserDeck>(0, TILES_Y, WIDTH, DeckDisplay::HEIGHT,
                              {.rows = 1,
                               .gapX = GAP,
                               .scrollX = true,
                               .offsetX = LEFT,
                               .paddingY = ABOVE,
                               .cellWidth = DeckDisplay::WIDTH,
                               .cellHeight = DeckDisplay::HEIGHT},
                              draw_->items(LOOK, nullptr, true, version_));
    list_.onSelect([this](const UserDeck& deck) {
        sound_->playSound(SoundKey::CLICK_CARD_REVERSE);
        send(CardsEvent::DECK_SELECT, {deck.id});
    });
    addButton("newDeckButton_small", localeText("decks.new.create"), 4, RAIL_Y,
              {.sound = SoundKey::CLICK_CARD_REVERSE}, [this] { maker_->makeNew(); });
    addButton("craftingButton", localeText("decks.crafting"), 970, RAIL_Y,
              {.sound = ClickSounds::NAVIGATE},
              [this] { view_->setState(MyCardsViewStateModel::CRAFTING); });
    listen(CardsEvent::DECKS_UPDATED, &MyCardsDecksMenu::update);
    update();
}

// Emptying the list first leaves it no old tile to keep, so update() has each deck drawn again,
// even one that has not changed.
void MyCardsDecksMenu::forceUpdate() {
    list_.setRows({});
    update();
}

void MyCardsDecksMenu::update() {
    std::vector<UserDeck> decks;
    for (const auto& deck : decks_->all()) {
        // A copy, so that clearing the mark below leaves the model's own deck as it is.
        decks.push_back(*deck);
        // Others mark a deck as chosen; here none is.
        decks.back().ui_selected = false;
    }
    // Stable, so that decks with equal labels keep the order in which the model has them and don't
    // change places from one update to the next.
    std::ranges::stable_sort(decks, {}, &UserDeck::label);
    list_.setRows(std::move(decks));
}

}  // namespace quill
