/*
 * Shows one large card on the left and, on the right, a row of cards in different states above a
 * scrolling list. The cards come from the pool through makeCard. A selection in the list replaces
 * the large card, and the first name fills that place at the start.
 */
#include "labs/look/CardGallery.h"

#include <numeric>

#include "client/core/cards/CardModel.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/CardSprite.h"
#include "client/views/cards/DrawCard.h"

namespace quill {

INJECTABLE(CardGallery)

namespace {

constexpr double RIGHT = 400;  // of the large card
constexpr double LOOKS_HEIGHT = 185;
constexpr double LIST_SCALE = 0.49;
constexpr int COLUMNS = 4;
constexpr int CARDS = 2000;  // as many as a collector may have one day

}  // namespace

void CardGallery::init() {
    dock(Dock::UPPER_LEFT);
    requireCms();
    preloadImage("background/qm_login_bg.jpg");
}

void CardGallery::compose() {
    addBackground("background/qm_login_bg.jpg");
    addShroud(Shrouds::STANDARD);
    addLooks();
    addCards();
}

std::shared_ptr<CardSprite> CardGallery::makeCard(const std::string& name, double scale) {
    const auto card = pool_->request(name, nullptr, {}, cmsVersion());
    card->setContainerScale(scale);
    return card;
}

void CardGallery::addLooks() {
    using Look = void (*)(CardSprite&);
    // Lambdas without captures turn into plain function pointers, which lets the table be
    // constexpr.
    constexpr std::pair<const char*, Look> LOOKS[] = {
        {"archer", [](CardSprite& card) { card.setPlayable(true); }},
        {"archer", [](CardSprite& card) { card.setLocked(true); }},
        {"archer", [](CardSprite& card) { card.setDark(true); }},
        {"archer", [](CardSprite& card) { card.setIsNew(true); }},
        {"archer",
         [](CardSprite& card) {
             card.setButtony(true);
             card.setUncollected(true);
         }},
        {"__shiny_archer", [](CardSprite& card) { card.updateQuantity(3); }},
        {"captain_honk", [](CardSprite& card) { card.showRarity("Legendary", "legendary"); }},
        {"__trap_card", [](CardSprite&) {}},
    };
    constexpr double SCALE = 0.28, WIDTH = 92;
    // The middle of a card's column: 446 for the first, 538 for the second and 1090 for the
    // eighth.
    double x = RIGHT + WIDTH / 2;
    for (const auto& [name, look] : LOOKS) {
        const auto card = add(makeCard(name, SCALE), x, LOOKS_HEIGHT / 2 - 5);
        looks_.emplace_back(card);
        look(*card);
        x += WIDTH;
    }
}

void CardGallery::addCards() {
    // Shared, because the list's callbacks use the names after this method has returned.
    const auto names = std::make_shared<const std::vector<std::string>>(
        collection_->allBaseCardsByName(cmsVersion()));
    // Names repeat when the rows outnumber them: with 300 names, row 300 shows the first again.
    // There must be at least one.
    const auto nameOf = [names](int card) { return (*names)[card % names->size()]; };
    // The key is the row number, since names repeat and wouldn't be unique.
    cards_ = addList<int>(
        RIGHT, LOOKS_HEIGHT, screen().width - RIGHT, 400,
        {.columns = COLUMNS, .gapX = 8, .scrollY = true, .destroyClippedItems = true},
        {.key = [](int card) { return std::to_string(card); },
         .draw = [this, nameOf](int card) { return makeCard(nameOf(card), LIST_SCALE); }});
    cards_.onSelect([this, nameOf](int card) { showLarge(nameOf(card)); });
    extendToBottom(cards_.view());
    std::vector<int> cards(CARDS);
    std::iota(cards.begin(), cards.end(), 0);
    cards_.setRows(std::move(cards));
    showLarge(names->front());
}

void CardGallery::showLarge(const std::string& name) {
    // The new card is made and added before the assignment lets go of the old one.
    large_ = HeldCard(add(makeCard(name, 1.05), RIGHT / 2 - 8, 310));
}

}  // namespace quill
