#include <string>

#include "client/controller/StateController.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/controller/WindowEvent.h"
#include "client/core/collection/CardsEvent.h"
#include "client/core/decks/UserDeck.h"
#include "client/core/matchmaking/DeckSelectDataLoader.h"
#include "client/core/matchmaking/NewMatchDeckList.h"
#include "client/core/matchmaking/StartMatchModel.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/ui/list/List.h"
#include "client/views/decks/DeckDisplay.h"
#include "client/views/decks/DrawDeck.h"
#include "client/views/popups/SpecialPopupView.h"
#include "rules/state/content/GameModesModel.h"

namespace quill {

class DeckLookPopup;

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

INJECTABLE(DeckSelectPopup)
INJECTABLE(GameModePopup)

namespace {

constexpr const char* DECKS = "decks";
constexpr const char* LOOK = "live";
// From the middle of the cover.
constexpr double TITLE_Y = -226;
constexpr double FIRST_TILE_Y = -169;
constexpr double FOOT_Y = 256;
constexpr double CASTLE_RISE = 35;  // above its tile
constexpr double MODE_PITCH = 81;

}  // namespace

void DeckSelectPopup::init() {
    if (states_->state() == States::MY_CARDS) send(CardsEvent::SAVE);
    requireCms();
    preloadSheet("ui-newgame-live");
    preloadImage(COVER);
    addLoadStep(DECKS);
    deckLoader_->request(true, life().guard([this](const std::string& version) {
        version_ = version;
        completeLoadStep(DECKS);
    }));
}

void DeckSelectPopup::compose() {
    fadeIn(Fades::STANDARD);
    const auto shroud = addShroud(Shrouds::DARK);
    if (hasOption("allowClose")) {
        onTap(*shroud, [this] { cancelChoice(); });
        events().listen(WindowController::GO_BACK, life(), [this] { cancelChoice(); });
    }
    centre(addPicture(COVER));
    addLabel(localeText("newgame.header.deck"), 0, TITLE_Y, {.size = 34});
    decks_ = addList<UserDeck>(-DeckDisplay::WIDTH / 2, FIRST_TILE_Y, DeckDisplay::WIDTH,
                               FOOT_Y - CASTLE_RISE - FIRST_TILE_Y,
                               {.gapY = 18,
                                .scrollY = true,
                                .paddingX = 20,
                                .paddingY = CASTLE_RISE,
                                .cellWidth = DeckDisplay::WIDTH,
                                .cellHeight = DeckDisplay::HEIGHT},
                               drawDeck_->items(LOOK, mode(), false, version_));
    decks_->events().listen(ScrollerEvent::SELECT, life(), this, &DeckSelectPopup::onTapped);
    listen(CardsEvent::DECKS_UPDATED, &DeckSelectPopup::refresh);
    refresh();
}

const GameMode* DeckSelectPopup::mode() { return modes_->get(start_->gameMode, version_); }

void DeckSelectPopup::refresh() {
    decks_.setRows(list_->getList(
        version_, mode(),
        {.needStandardMode = hasOption("noLegacy"), .forbidDefault = hasOption("forbidDefault")}));
}

void DeckSelectPopup::onTapped(const ItemTouch& touch) {
    const UserDeck deck = *decks_.rowOf(*touch.item);
    if (deck.isSpacer || isClosing()) return;
    if (!static_cast<const DeckDisplay&>(*touch.item).isOfferAt(touch.stage)) return select(deck);
    sound_->playSound(SoundKey::UI_BUTTON);
    windows_->showWindow<DeckLookPopup>(DataMap::with("deck", deck));
}

void DeckSelectPopup::select(const UserDeck& deck) {
    sound_->playSound(SoundKey::UI_BATTLE);
    if (!list_->isUsable(deck, mode())) {
        return list_->showInvalidSelection(deck.id, mode(), version_);
    }
    close();
    using Selected = std::function<void(const std::string& deckId)>;
    const auto selected =
        externalData() ? externalData()->get<Selected>("onDeckSelected") : nullptr;
    selected ? selected(deck.id) : start_->selectDeck(deck.id, version_);
}

void DeckSelectPopup::cancelChoice() {
    if (isClosing()) return;
    tell(WindowResult::CANCELLED, externalData());
    close();
}

void DeckSelectPopup::close() {
    isClosing_ = true;
    sound_->playSound(SoundKey::BACK);
    fadeOut(Fades::STANDARD_OUT, [this] {
        tell(WindowResult::CLOSED, externalData());
        windows_->hideWindow(name());
    });
}

void DeckSelectPopup::abandon() { windows_->hideWindow(name()); }

void GameModePopup::init() {
    requireCms();
    preloadSheet("ui-newgame-live");
    preloadBackground(DeckSelectPopup::COVER);
}

void GameModePopup::compose() {
    composeWithoutBlur(Shrouds::DARK);
    const auto modes = modes_->all(cmsVersion());
    addLabel(localeText("gameMode.title"), 0, TITLE_Y, {.size = 34});
    double y = -MODE_PITCH * double(modes.size()) / 2;
    for (const GameMode* mode : modes) {
        const auto button = addButton("gameModeBg", localeText("mode." + mode->name), 0, y,
                                      {.sound = ClickSounds::NAVIGATE}, [this, name = mode->name] {
                                          tell(WindowResult::MODE_SELECTED, name);
                                          close();
                                      });
        button->setX(0);
        y += MODE_PITCH;
    }
}

}  // namespace quill
