#include "client/views/matchmaking/DeckSelectPopup.h"

#include "client/core/decks/UserDecksModel.h"
#include "client/core/matchmaking/NewMatchDeckList.h"
#include "client/core/matchmaking/StartMatchModel.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Group.h"
#include "rules/content/GameModesModel.h"

namespace quill {

INJECTABLE(DeckSelectPopup)

namespace {

constexpr double WIDTH = 400;
constexpr double HEIGHT = 592;  // all ready-made decks are in sight
constexpr double TILE_WIDTH = 290;
constexpr platform::Point NAME{195, 33};  // beside the land on the tile
constexpr double NAME_WIDTH = 180;
constexpr double UNUSABLE = 0.5;  // how much is seen of it

}  // namespace

void DeckSelectPopup::init() {
    requireCms();
    preloadSheet("ui-newgame-live");
}

void DeckSelectPopup::compose() {
    constexpr double HEAD = 76;
    composeWithoutBlur(Shrouds::STANDARD);
    if (!externalData()->get<bool>("allowClose")) ignoreShroud();
    addBox("newGameFriendsListBg_live", -WIDTH / 2, -HEIGHT / 2, WIDTH, HEIGHT, 25);
    centre(addText(localeText("newgame.header.deck"), 0, (HEAD - HEIGHT) / 2,
                   {.size = 34, .color = Letters::BROWN}));
    decks_ = addList<UserDeck>(-TILE_WIDTH / 2, HEAD - HEIGHT / 2, TILE_WIDTH, HEIGHT - HEAD - 24,
                               {.gapY = 6, .scrollY = true, .centerH = true},
                               {.key = [](const UserDeck& deck) { return deck.id; },
                                .draw = [this](const UserDeck& deck) { return drawTile(deck); }});
    decks_.onSelect([this](const UserDeck& deck) { select(deck); });
    listen(CardsEvent::DECKS_UPDATED, &DeckSelectPopup::refresh);
    refresh();
}

const GameMode* DeckSelectPopup::mode() { return modes_->get(start_->gameMode, cmsVersion()); }

void DeckSelectPopup::refresh() {
    decks_.setRows(list_->getList(cmsVersion(), mode(),
                                  {.needStandardMode = externalData()->get<bool>("noLegacy"),
                                   .forbidDefault = externalData()->get<bool>("forbidDefault")}));
}

std::shared_ptr<platform::DisplayObject> DeckSelectPopup::drawTile(const UserDeck& deck) {
    const auto tile = makeGroup();
    const auto box = tile->addImage("newGameDeckBgOff_live");
    if (deck.isSpacer) {
        box->setAlpha(0);
        centre(tile->addText(deck.label, TILE_WIDTH / 2, NAME.y, {.color = Letters::BROWN}));
    } else {
        centre(tile->addText(deck.label, NAME.x, NAME.y, {.size = 22, .width = NAME_WIDTH}));
    }
    if (!deck.isSpacer && !list_->isUsable(deck, mode())) tile->setAlpha(UNUSABLE);
    return tile;
}

void DeckSelectPopup::select(const UserDeck& deck) {
    if (deck.isSpacer || isClosing()) return;
    sound_->playSound("ui_battle");
    if (!list_->isUsable(deck, mode())) {
        return list_->showInvalidSelection(deck.id, mode(), cmsVersion());
    }
    dispatchConfirm();
    using Selected = std::function<void(const std::string& deckId)>;
    if (const auto selected = externalData()->get<Selected>("onDeckSelected")) {
        selected(deck.id);
    } else {
        start_->selectDeck(deck.id, cmsVersion());
    }
}

}  // namespace quill
