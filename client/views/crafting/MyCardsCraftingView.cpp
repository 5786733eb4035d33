/*
 * Lays out the desk once and then keeps it current through events. When a card is enlarged the
 * desk is hidden and the deals are put beside the card; closing the card drops them and brings the
 * desk back. A tap on a deal goes to Crafting, and the events listened to here lead back to
 * updateDeals, which asks the rules again. setLargeCard must be called before showCard, since the
 * deals and texts are added to that object.
 */
#include "client/views/crafting/MyCardsCraftingView.h"

#include "base/Util.h"
#include "client/controller/DialogPopupController.h"
#include "client/core/achievements/UpdateCollectionScore.h"
#include "client/core/collection/CardsEvent.h"
#include "client/core/collection/FullCollectionScreenModel.h"
#include "client/core/collection/MyCardsViewStateModel.h"
#include "client/core/crafting/CardAcquisitionInstructions.h"
#include "client/core/crafting/Crafting.h"
#include "client/core/crafting/CraftingEvent.h"
#include "client/core/crafting/CraftingRules.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/button/Switch.h"
#include "client/views/cards/LargeCard.h"
#include "client/views/currencies/PointsDisplay.h"

namespace quill {

INJECTABLE(MyCardsCraftingView)

namespace {

// From the lower edge of the screen.
constexpr double SHELF_Y = -174;
constexpr double BUTTONS_Y = -93;
constexpr double MIDDLE_Y = -63;

constexpr double SCORE_X = 568;
constexpr double SCORE_WIDTH = 144;
constexpr double SCORE_SIZE = 40;
constexpr double LAUREL_X = 74;  // from the middle of the score

// Below an enlarged card, from the middle of the screen.
constexpr double DEALS_Y = 200;
constexpr double SCRAPE_X = -326;
constexpr double WRITE_X = 8;
// Where the write button goes when the scrape button is hidden: about halfway between SCRAPE_X and
// WRITE_X, (-326 + 8) / 2 = -159, so that it looks centred.
constexpr double WRITE_ALONE_X = -161;
constexpr platform::Point PRICE{272, 40};
constexpr double PRICE_WIDTH = 60;
constexpr double PRICE_SIZE = 22;
constexpr platform::Point BALANCE{318, 166};
constexpr double INSTRUCTIONS_Y = 245;

}  // namespace

void MyCardsCraftingView::postConstruct() {
    desk_ = addGroup();
    cleanupButton_ =
        desk_->addButton("cleanupButtonNew", localeText("collection.disenchantAll"), 16, BUTTONS_Y,
                         {.size = 22, .sound = ClickSounds::NAVIGATE}, [this] { cleanUp(); });
    addFoils();
    addScore();
    addBalance(*desk_, 760, MIDDLE_Y - 14);
    desk_->addButton("deckCloseButton", localeText("decks.close"), 1006, BUTTONS_Y + 4,
                     {.sound = ClickSounds::BACK},
                     [this] { view_->setState(MyCardsViewStateModel::MAIN); });
    listen(CraftingEvent::UPDATE_BUTTONS, &MyCardsCraftingView::updateDeals);
    listen(CraftingEvent::DISENCHANTED_LAST_CARD, &MyCardsCraftingView::onLastCardGone);
    listen(CraftingEvent::CLEANUP_COMPLETE, &MyCardsCraftingView::updateCleanup);
    // Both events can change what is owned, so deals and score are refreshed together. updateDeals
    // does nothing while no deals are shown.
    for (const auto& event : {CardsEvent::CARDS_LOADED, CardsEvent::CARDS_UPDATED}) {
        listen(event, &MyCardsCraftingView::updateDeals);
        listen(event, &MyCardsCraftingView::updateScore);
    }
    // The first fill; from here on the events keep these up to date.
    updateCleanup();
    updateScore();
}

void MyCardsCraftingView::setLargeCard(std::shared_ptr<LargeCard> large) {
    large_ = std::move(large);
    large_->events().listen(LargeCard::CLOSED, life(), [this] {
        card_.clear();
        // Lets go of the closed card's buttons. The empty write_ is also what tells updateDeals to
        // leave at once if an event comes later.
        scrape_ = write_ = {};
        desk_->setVisible(true);
    });
}

// --- The desk

void MyCardsCraftingView::addFoils() {
    const auto title = desk_->addLabel(localeText("crafting.shiny.title"), 264, MIDDLE_Y);
    onTap(*title, [this] {
        sound_->playSound(ClickSounds::NAVIGATE);
        dialogs_->basic(localeText("explain.shiny"));
    });
    foils_ = desk_->addSwitch({"craftShinyButton", "craftShinyButton"}, {}, 304, BUTTONS_Y + 2,
                              {.size = 22, .sound = ClickSounds::NAVIGATE}, [this] {
                                  // The state lives in the filter model, not in the switch. It is
                                  // flipped before the event is told, so that listeners already
                                  // read the new value.
                                  filters_->setFoilsOn(!filters_->getFoilsOn());
                                  showFoils();
                                  tell(FOILS_SWITCHED);
                              });
    // The switch is made without a text, so its first caption is set here.
    showFoils();
}

void MyCardsCraftingView::showFoils() {
    foils_->setText(
        localeText(filters_->getFoilsOn() ? "crafting.shiny.on" : "crafting.shiny.off"));
}

void MyCardsCraftingView::addScore() {
    const auto board = desk_->addGroup(SCORE_X, MIDDLE_Y);
    const auto label = centre(board->addImage("collectionLabel"));
    // The board itself sits at MIDDLE_Y, so that is taken off again: -174 + 63 + 20 = -91 within
    // the board, which is 20 below SHELF_Y on the screen.
    label->moveTo(0, SHELF_Y - MIDDLE_Y + 20);
    board->addLabel(localeText("collection.score.title"), 0, label->y() - 5,
                    {.size = 20, .color = Letters::BROWN});
    for (const double side : {-1.0, 1.0}) {
        // The laurels are centred 74 + 28 = 102 to each side. The left one (side -1) keeps its
        // scale and the right one has its own negated, so one picture serves as a mirrored pair.
        const auto laurel = centre(board->addImage("collectionLaurel", side * (LAUREL_X + 28), 0));
        laurel->setScaleX(-side * laurel->scaleX());
    }
    score_ = board->addLabel("", 0, 0, {.size = SCORE_SIZE, .widest = SCORE_WIDTH});
    onTap(*board, [this] {
        sound_->playSound(ClickSounds::NAVIGATE);
        dialogs_->basic(localeText("explain.collectionScore"));
    });
}

void MyCardsCraftingView::updateScore() {
    score_->setText(NumberUtil::commas(scores_->getCollectionScore(version_)));
}

void MyCardsCraftingView::addBalance(Group& group, double x, double y) {
    const auto balance = group.addPart<PointsDisplay>(x, y);
    // Exactly one of the two set-ups is run, by the same rule that picks the pictures and words of
    // the deals.
    rules_->usesShards() ? balance->setupShards() : balance->setup();
}

void MyCardsCraftingView::updateCleanup() {
    cleanupButton_->setVisible(cleanup_->hasSpareCards(version_));
}

void MyCardsCraftingView::cleanUp() {
    // Asked again at the tap, because the button's visibility is only as fresh as the last
    // updateCleanup.
    if (!cleanup_->hasSpareCards(version_))
        return void(dialogs_->basic(localeText("cleanup.disabled")));
    cleanup_->execute();
}

// --- A card on the desk

void MyCardsCraftingView::showCard(const std::string& card) {
    // Set first, because updateDeals and the click handlers read card_ and not the argument.
    card_ = card;
    desk_->setVisible(false);  // or pieces of it would look out between card and buttons
    // A card that can't be crafted gets a text on how to obtain it, and neither deals nor a
    // balance.
    if (!instructions_->isCraftable(card, version_)) {
        Group::centre(large_->beside().addText(instructions_->getText(card, version_), 0,
                                               INSTRUCTIONS_Y, {.size = 32, .width = 1000}));
        return;
    }
    // With shards the scrape button uses "disenchantButton" and "craft.sell"; with points it uses
    // "disenchantButton_cp" and "craft.cp.sell".
    const std::string coin = rules_->usesShards() ? "" : "_cp";
    const std::string words = rules_->usesShards() ? "craft." : "craft.cp.";
    // The c_str() pointers belong to temporaries that live only until this call returns, so
    // addDeal must use them at once and not keep them.
    scrape_ = addDeal(("disenchantButton" + coin).c_str(), (words + "sell").c_str(),
                      [this] { crafting_->disenchant(card_, version_); });
    write_ = addDeal(("craftButton" + coin).c_str(), (words + "buy").c_str(),
                     [this] { crafting_->craft(card_, version_); });
    addBalance(large_->beside(), BALANCE.x, BALANCE.y);
    updateDeals();
}

// Makes the button at x 0 with a blank price. Place, price and state come from updateDeals, which
// showCard therefore calls last.
MyCardsCraftingView::Deal MyCardsCraftingView::addDeal(const char* picture, const char* label,
                                                       Click click) {
    const auto button = large_->beside().addButton(
        picture, localeText(label), 0, DEALS_Y, {.sound = ClickSounds::NAVIGATE}, std::move(click));
    return {button,
            button->addLabel("", PRICE.x, PRICE.y, {.size = PRICE_SIZE, .widest = PRICE_WIDTH})};
}

void MyCardsCraftingView::updateDeals() {
    if (!write_.button) return;
    const auto scrape = rules_->toDisenchant(card_, version_);
    const auto write = rules_->toCraft(card_, version_);
    // Both answers are needed; if either is missing the buttons stay as they were.
    if (!scrape || !write) return;
    const bool showsScrape = rules_->showsDisenchant(card_, version_);
    const auto show = [](const Deal& deal, double x, const std::string& price, bool isOpen) {
        // x is meant as the left edge, but the button is placed by its pivot. With a pivotX of
        // 100, SCRAPE_X -326 would give -226.
        deal.button->setX(x + deal.button->pivotX());
        deal.price->setText(price);
        isOpen ? deal.button->showAsEnabled() : deal.button->showAsDisabled();
    };
    // The plus marks what the player gains; the price of writing is shown bare. A deal that isn't
    // open stays in sight but disabled.
    show(scrape_, SCRAPE_X, "+" + NumberUtil::commas(scrape->price), scrape->isOpen());
    show(write_, showsScrape ? WRITE_X : WRITE_ALONE_X, NumberUtil::commas(write->price),
         write->isOpen());
    // Hiding goes together with the x chosen for the write button above: both must follow
    // showsScrape, or there would be a gap or an overlap.
    scrape_.button->setVisible(showsScrape);
    updateCleanup();
}

// Does not clear the deals itself; that is left to the CLOSED listener set in setLargeCard.
void MyCardsCraftingView::onLastCardGone() { large_->putBack(); }

}  // namespace quill
