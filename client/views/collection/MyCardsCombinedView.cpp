#include "client/views/collection/MyCardsCombinedView.h"

#include <fmt/format.h>

#include "client/controller/DialogPopupController.h"
#include "client/controller/WindowEvent.h"
#include "client/core/cards/CardImageRepository.h"
#include "client/core/cards/CardModel.h"
#include "client/core/collection/CardSearch.h"
#include "client/core/collection/CardsEvent.h"
#include "client/core/collection/DrawCardCollection.h"
#include "client/core/collection/FullCollectionScreenModel.h"
#include "client/core/collection/MyCardsViewStateModel.h"
#include "client/core/collection/NewCardsModel.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/content/MetaGameConfig.h"
#include "client/core/decks/DeckAutoBuilder.h"
#include "client/core/decks/DeckEditorModel.h"
#include "client/core/decks/UserDeck.h"
#include "client/core/store/UserStoreTrackingModel.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/list/ScrollArrows.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/CardSprite.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/cards/LargeCard.h"
#include "client/views/collection/MyCardsFilterButtons.h"
#include "client/views/crafting/MyCardsCraftingView.h"
#include "client/views/decks/DeckOptions.h"
#include "client/views/decks/MyCardsDeckEditor.h"
#include "client/views/decks/MyCardsDecksMenu.h"
#include "client/views/tooltips/HelperBox.h"
#include "rules/cards/Spell.h"
#include "rules/cards/SpellModel.h"

namespace quill {

INJECTABLE(MyCardsCombinedView)

namespace {

constexpr const char* DATA = "collection";

constexpr double CARD_SCALE = 0.75;
constexpr double GAP = 50;
// The row lies between the strip and the shelf.
constexpr double ROW_TOP = 75;
constexpr double ROW_BOTTOM = 175;
constexpr double ROW_PADDING = 90;
constexpr double WHEEL = 250;
constexpr ScrollArrows::Look ARROWS{.back = {4, -74}, .on = {1084, -74}, .step = 3};

constexpr double AFTER_LETTER = 0.01;  // seconds until the list follows what is typed
constexpr double BETWEEN_PICTURES = 0.01;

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
    tracking_->load(
        life().guard([this](bool success) { success ? completeLoadStep(DATA) : abandon(); }));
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
    const auto options = addPart<DeckOptions>(0, 0);
    deck_->events().listen(MyCardsDeckEditor::OPTIONS, life(),
                           [&options = *options] { options.openOptions(); });
    listen(MY_CARDS_VIEW_STATE_UPDATE, &MyCardsCombinedView::applyState);
    listen(CardsEvent::CARDS_UPDATED, &MyCardsCombinedView::refresh);
    listen(CardsEvent::UPDATED, &MyCardsCombinedView::refresh);
    applyState();
    preloadPictures(rows_->allBaseCardsByName(cmsVersion()));
}

void MyCardsCombinedView::addCards() {
    list_ =
        addList<std::string>(0, ROW_TOP, screen().width, 1,
                             {.rows = 1,
                              .gapX = GAP,
                              .scrollX = true,
                              .centerV = true,
                              .paddingY = ROW_PADDING,
                              .destroyClippedItems = true},
                             {.key = [](const std::string& name) { return name; },
                              .draw = [this](const std::string& name) { return drawCard(name); },
                              .update =
                                  [this](platform::DisplayObject& item, const std::string& name) {
                                      updateCard(static_cast<CardSprite&>(item), name);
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
    addDocked(Dock::CENTER_LEFT)->addPart<ScrollArrows>(0, 0, list_.view(), ARROWS);
}

void MyCardsCombinedView::addShelf() {
    const auto shelf = addDocked(Dock::BOTTOM_LEFT);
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
    strip_->events().listen(MyCardsFilterButtons::TYPED, life(),
                            [this] { restart(AFTER_LETTER, &MyCardsCombinedView::beginAnew); });
}

/// One after the other, so that the screen goes on moving.
void MyCardsCombinedView::preloadPictures(std::vector<std::string> names) {
    if (names.empty()) return;
    const std::string name = std::move(names.back());
    names.pop_back();
    pictures_->preload(name, cmsVersion(), life().guard([this, names = std::move(names)] {
        after(BETWEEN_PICTURES, [this, names] { preloadPictures(names); });
    }));
}

void MyCardsCombinedView::goBack() {
    const auto deck = editor_->current();
    const bool isUnfinished =
        isEditing() && std::ssize(deck->getCardList()) < config_->deckSizeMinimum;
    if (!isUnfinished) return MenuScreen::goBack();
    const auto question = dialogs_->confirmWithKeys("deckEditor.back.autoBuildPrompt",
                                                    "deckEditor.autoBuildPrompt.cancel",
                                                    "deckEditor.autoBuildPrompt.confirm");
    question->events().listen(WindowResult::CANCELLED_WITH_BUTTON, life(),
                              [this] { MenuScreen::goBack(); });
    question->events().listen(WindowResult::CONFIRMED, life(), [this] { builder_->fill(); });
}

// --- Which cards are seen

bool MyCardsCombinedView::isEditing() const {
    return view_->state() == MyCardsViewStateModel::DECK_EDIT && editor_->current();
}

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
    const CardFilters filters{.faction = filters_->getFactionFilter(),
                              .set = filters_->getSetFilter(),
                              .type = filters_->getTypeFilter(),
                              .cost = filters_->getCostFilter(),
                              .foils = filters_->getFoilsOn()};
    const std::string wanted =
        fmt::format("{}-{}-{}-{}-{}-text:{}", filters.faction, filters.set, filters.type,
                    filters.cost, filters.foils, strip_->searchText());
    // The same cards stay, with other counts, so that none vanishes under the player's eyes.
    if (wanted == shown_ && !isForced) return list_.setRows(list_.rows());
    shown_ = wanted;
    list_.setRows(search_->find(listCards(filters), strip_->searchText(), cmsVersion()));
}

std::vector<std::string> MyCardsCombinedView::listCards(const CardFilters& filters) const {
    if (view_->state() == MyCardsViewStateModel::CRAFTING) {
        return collection_->getFilterForCrafting(filters, cmsVersion());
    }
    if (!isEditing()) return collection_->getFilteredBySpellName(filters, cmsVersion());
    auto names = collection_->getFilterForDeckBuilding(filters, cmsVersion());
    const auto fitting = editor_->getUnusedCards();
    std::erase_if(names, [&](const std::string& name) {
        return std::ranges::find(fitting, name, &UserCard::name) == fitting.end();
    });
    return names;
}

// --- How a card is seen

std::int32_t MyCardsCombinedView::countOf(const std::string& name) const {
    return isEditing() ? editor_->getUnusedQuantity(name) : cards_->getQuantity(name);
}

CardOptions MyCardsCombinedView::optionsFor(const std::string& name) const {
    return {.quantity = std::max(0, countOf(name)), .quantityEvenNone = isEditing()};
}

std::shared_ptr<CardSprite> MyCardsCombinedView::drawCard(const std::string& name) {
    auto card = pool_->request(name, nullptr, optionsFor(name), cmsVersion());
    card->setContainerScale(CARD_SCALE);
    card->setButtony(true);
    mark(*card);
    return card;
}

void MyCardsCombinedView::updateCard(CardSprite& card, const std::string& name) {
    draw_->update(card, name, nullptr, optionsFor(name), cmsVersion());
    mark(card);
}

void MyCardsCombinedView::mark(CardSprite& card) {
    const bool isMissing = countOf(card.spellName) <= 0;
    const bool isEdited = isEditing();
    const std::string rarity = spells_->getSpell(card.spellName, cmsVersion())->category;
    card.showRarity(isMissing && !isEdited ? localeText("rarity." + rarity) : "", rarity);
    card.setUncollected(isMissing && !isEdited);
    card.setDark(isEdited && (isMissing || editor_->isTooProud(card.spellName)));
    card.setIsNew(newCards_->isNew(card.spellName));
}

// --- What a touch does

void MyCardsCombinedView::onSelect(const std::shared_ptr<CardSprite>& card) {
    if (isEditing()) return deck_->tapCard(*card);
    enlarge(card);
}

void MyCardsCombinedView::onRightClick(const ItemTouch& touch) {
    if (touch.item) enlarge(std::static_pointer_cast<CardSprite>(touch.item));
}

void MyCardsCombinedView::enlarge(const std::shared_ptr<CardSprite>& card) {
    if (large_->isOpen()) return;
    sound_->playSound("card_hold");
    help_->setVisible(false);
    strip_->showSearch(false);
    large_->show(list_.view(), card);
    if (view_->state() == MyCardsViewStateModel::CRAFTING) crafting_->showCard(card->spellName);
}

void MyCardsCombinedView::onHeld(const ItemTouch& touch) {
    const auto& card = static_cast<const CardSprite&>(*touch.item);
    if (!isEditing() || !help_->show(card.spellName, cmsVersion())) return;
    const auto bounds = card.boundsIn(this);
    const double y = bounds.y + bounds.height / 4;
    help_->setPosition({bounds.x + bounds.width, y}, {bounds.x, y});
}

}  // namespace quill
