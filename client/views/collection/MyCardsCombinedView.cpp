#include "client/views/collection/MyCardsCombinedView.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowEvent.h"
#include "client/core/cards/CardImageRepository.h"
#include "client/core/cards/CardModel.h"
#include "client/core/collection/CardsEvent.h"
#include "client/core/collection/MyCardsViewStateModel.h"
#include "client/core/currencies/UserStoreTrackingModel.h"
#include "client/core/decks/DeckAutoBuilder.h"
#include "client/core/decks/DeckEditorModel.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/views/cards/CardSprite.h"
#include "client/views/cards/LargeCard.h"
#include "client/views/collection/DrawCollectionCard.h"
#include "client/views/collection/FilteredCards.h"
#include "client/views/collection/MyCardsFilterButtons.h"
#include "client/views/crafting/MyCardsCraftingView.h"
#include "client/views/decks/DeckOptions.h"
#include "client/views/decks/MyCardsDeckEditor.h"
#include "client/views/decks/MyCardsDecksMenu.h"
#include "client/views/tooltips/HelperBox.h"
#include "platform/tween/NextFrame.h"
#include "rules/play/tutorial/NuxModel.h"

namespace quill {

INJECTABLE(MyCardsCombinedView)

namespace {

constexpr const char* DATA = "collection";

// The row lies between the strip and the shelf.
constexpr double ROW_TOP = 75;
constexpr double ROW_BOTTOM = 175;
constexpr double SHELF_Y = -174;  // from the lower edge of the screen
constexpr double ROW_PADDING = 90;
constexpr double CARD = 316;  // with the gap behind it
constexpr double ASIDE = 94;  // of three whole cards one sees so much of their neighbours
constexpr double WHEEL = 250;
// In the gaps between them.
constexpr ArrowLook ARROWS{.back = {70, -74}, .on = {1018, -74}, .step = 3};

}  // namespace

MyCardsCombinedView::MyCardsCombinedView()
    : MenuScreen({.ground = "background/qm_deck_build_bg.jpg", .back = "collectionBackButton"}) {}

void MyCardsCombinedView::init() {
    MenuScreen::init();
    for (const char* sheet : {"ui-collection", "ui-newgame-live"}) preloadSheet(sheet);
    view_->setState(MyCardsViewStateModel::MAIN);
    addLoadStep(DATA);
    loadData();
}

/// The decks' shelf has as many places as the player has bought.
void MyCardsCombinedView::loadData() {
    if (tracking_->isLoaded()) return completeLoadStep(DATA);
    tracking_->load(completeOrAbandon(DATA));
}

void MyCardsCombinedView::compose() {
    MenuScreen::compose();
    addCards();
    addShelf();
    addStrip();
    help_ = addPart<HelperBox>(0, 0);
    large_ = addPart<LargeCard>(0, 0, cmsVersion());
    large_->events().listen(LargeCard::CLOSED, life(), [this] { strip_->showSearch(true); });
    crafting_->setLargeCard(large_);
    options_ = addPart<DeckOptions>(0, 0);
    deck_->events().listen(MyCardsDeckEditor::OPTIONS, life(), [this] { options_->openOptions(); });
    listen(MY_CARDS_VIEW_STATE_UPDATE, &MyCardsCombinedView::applyState);
    for (const auto& event :
         {CardsEvent::CARDS_LOADED, CardsEvent::CARDS_UPDATED, CardsEvent::UPDATED}) {
        listen(event, &MyCardsCombinedView::refresh);
    }
    applyState();
    lessons_->complete(NuxModel::CARDS_SHOWN);
    preloadPictures(rows_->allBaseCardsByName(cmsVersion()));
}

void MyCardsCombinedView::addCards() {
    list_ = addList<std::string>(
        ASIDE, ROW_TOP, 3 * CARD, 1,
        {.rows = 1,
         .scrollX = true,
         .centerV = true,
         .paddingX = ASIDE,
         .paddingY = ROW_PADDING,
         .cellWidth = CARD,
         .destroyClippedItems = true},
        {.key = [](const std::string& name) { return name; },
         .draw = [this](const std::string& name) { return draw_->build(name, cmsVersion()); },
         .update =
             [this](platform::DisplayObject& item, const std::string& name) {
                 draw_->update(static_cast<CardSprite&>(item), name, cmsVersion());
             }});
    list_->mouseWheelSpeed = WHEEL;
    extendToBottom(list_.view(), ROW_BOTTOM);
    list_->events().listen(ScrollerEvent::SELECT, life(), [this](const ItemTouch& touch) {
        onSelect(std::static_pointer_cast<CardSprite>(touch.item));
    });
    list_->events().listen(ScrollerEvent::RIGHT_CLICK, life(), this,
                           &MyCardsCombinedView::onRightClick);
    list_->events().listen(ScrollerEvent::HELD, life(), this, &MyCardsCombinedView::onHeld);
    list_->events().listen(ScrollerEvent::HOLD_OVER, life(), [this] { help_->setVisible(false); });
    nothing_ = centre(addDocked(Dock::CENTER)
                          ->addText(localeText("collection.nothing"), 0, (ROW_TOP - ROW_BOTTOM) / 2,
                                    {.size = 26}));
    addDocked(Dock::CENTER_LEFT)->addArrows(list_.view(), ARROWS);
}

void MyCardsCombinedView::addShelf() {
    const auto shelf = addDocked(Dock::BOTTOM_LEFT);
    shelf->addImage("deckEditorDeckBar", 0, SHELF_Y);
    crafting_ = shelf->addPart<MyCardsCraftingView>(0, 0, cmsVersion());
    crafting_->events().listen(MyCardsCraftingView::FOILS_SWITCHED, life(), this,
                               &MyCardsCombinedView::beginAnew);
    deck_ = shelf->addPart<MyCardsDeckEditor>(0, 0, cmsVersion());
    decks_ = shelf->addPart<MyCardsDecksMenu>(0, 0, cmsVersion());
}

void MyCardsCombinedView::addStrip() {
    strip_ = addPart<MyCardsFilterButtons>(0, 0);
    strip_->events().listen(MyCardsFilterButtons::CHANGED, life(), this,
                            &MyCardsCombinedView::beginAnew);
    strip_->events().listen(MyCardsFilterButtons::TYPED, life(), [this] {
        restart(platform::NEXT_FRAME, &MyCardsCombinedView::beginAnew);
    });
}

/// One after the other, so that the screen goes on moving.
void MyCardsCombinedView::preloadPictures(std::vector<std::string> names) {
    if (names.empty()) return;
    const std::string name = std::move(names.back());
    names.pop_back();
    pictures_->preload(name, cmsVersion(), life().guard([this, names = std::move(names)] {
        after(platform::NEXT_FRAME, [this, names] { preloadPictures(names); });
    }));
}

bool MyCardsCombinedView::mayGoBack() {
    if (std::exchange(isLeaving_, false)) return true;
    if (closeTopmost()) return false;
    if (view_->state() == MyCardsViewStateModel::MAIN) return true;
    shown_->isForDeck() ? deck_->leave() : view_->setState(MyCardsViewStateModel::MAIN);
    return false;
}

/// The button leads out of the room, also from an open deck and from the desk, which the keys close
/// first.
void MyCardsCombinedView::goBack() {
    if (closeTopmost()) return;
    const std::function<void()> leave = life().guard([this] {
        isLeaving_ = true;
        MenuScreen::goBack();
    });
    shown_->isForDeck() ? builder_->offerBefore(leave) : leave();
}

/// False when nothing lay open above the cards.
bool MyCardsCombinedView::closeTopmost() {
    if (options_->isOpen()) {
        options_->close();
    } else if (large_->isOpen()) {
        large_->putBack();
    } else {
        return strip_->closeChoices() || deck_->cancelInspect();
    }
    return true;
}

// --- Which cards are seen

void MyCardsCombinedView::applyState() {
    const auto state = view_->state();
    decks_->setVisible(state == MyCardsViewStateModel::MAIN);
    crafting_->setVisible(state == MyCardsViewStateModel::CRAFTING);
    deck_->setVisible(state == MyCardsViewStateModel::DECK_EDIT);
    if (decks_->visible()) decks_->forceUpdate();
    if (deck_->visible()) deck_->loadDeck();
    strip_->updateFactionFilters();
    strip_->updateSetFilters();
    list_.setRows({});
    list_->resetScroll();
    rebuild(true);
}

void MyCardsCombinedView::beginAnew() {
    list_->resetScroll();
    rebuild(false);
}

void MyCardsCombinedView::refresh() {
    rebuild(false);
    strip_->updateFactionFilters();
}

void MyCardsCombinedView::rebuild(bool isForced) {
    const std::string text = strip_->searchText();
    const std::string choices = shown_->choices(text);
    // The same cards stay, with other counts, so that none vanishes under the player's eyes.
    if (choices == choices_ && !isForced) return list_.setRows(list_.rows());
    choices_ = choices;
    list_.setRows(shown_->list(text, cmsVersion()));
    nothing_->setVisible(list_.rows().empty());
}

// --- What a touch does

void MyCardsCombinedView::onSelect(const std::shared_ptr<CardSprite>& card) {
    if (shown_->isForDeck()) return deck_->tapCard(*card);
    enlarge(card);
}

void MyCardsCombinedView::onRightClick(const ItemTouch& touch) {
    if (touch.item) enlarge(std::static_pointer_cast<CardSprite>(touch.item));
}

void MyCardsCombinedView::enlarge(const std::shared_ptr<CardSprite>& card) {
    if (large_->isOpen() || viewControl_->isLocked()) return;
    sound_->playSound(SoundKey::CARD_HOLD);
    help_->setVisible(false);
    strip_->showSearch(false);
    large_->show(list_.view(), card);
    if (view_->state() == MyCardsViewStateModel::CRAFTING) crafting_->showCard(card->spellName);
}

void MyCardsCombinedView::onHeld(const ItemTouch& touch) {
    const auto& card = static_cast<const CardSprite&>(*touch.item);
    if (!shown_->isForDeck() || !help_->show(card)) return;
    // Who reads about a card doesn't want to add it.
    list_->forgetTouch();
    const auto bounds = card.boundsIn(this);
    const double y = bounds.y + bounds.height / 4;
    help_->setPosition({bounds.x + bounds.width, y}, {bounds.x, y});
}

}  // namespace quill
