#include "client/views/store/StorePopups.h"

#include <algorithm>

#include "base/Util.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/content/MetaGameConfig.h"
#include "client/core/crafting/CraftingPrices.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/store/CardBundleModel.h"
#include "client/core/store/DailyDealBuyer.h"
#include "client/core/store/StoreItemBuyer.h"
#include "client/core/store/StoreModel.h"
#include "client/ui/Amount.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/views/decks/DeckCards.h"

namespace quill {

INJECTABLE(StoreQuantityPopup)
INJECTABLE(DeckBuyPopup)

// --- What all of them tell

std::int32_t BuyPopup::balance(bool isSilver) const {
    return isSilver ? silver_->amount() : points_->amount();
}

void BuyPopup::addBalance(double x, double y, bool isSilver, std::uint32_t color) {
    const auto have = addPart<Amount>(
        x, y,
        {.coin = isSilver ? "bpIconStoreTile" : "cardPointIconPopup", .size = 18, .color = color});
    have->setText(localeText("store.youHave", {NumberUtil::commas(balance(isSilver))}));
}

// --- How many

void StoreQuantityPopup::init() {
    requireCms();
    preloadSheet("ui-01");
    preloadBackground("background/qm_store_popup_quantity_select.png");
}

StoreQuantityPopup::Ware StoreQuantityPopup::ware() const {
    if (deal_) {
        return {crafting_->titleOf(deal_->card, cmsVersion()), deal_->price, deal_->hardCurrency,
                config_->cardSellStackThreshold - cards_->getQuantity(deal_->card)};
    }
    const std::string name = externalData()->text("itemName");
    const StoreItem* item = items_->get(name, cmsVersion());
    if (!item) return {};
    return {texts_->getAndParse("store.title." + name, cmsVersion(), {std::to_string(item->count)}),
            prices_->getPrice(*item), item->hard_price != 0, MOST_AT_ONCE};
}

void StoreQuantityPopup::compose() {
    constexpr double TITLE_Y = -120;
    constexpr double TOTAL_Y = 20;
    constexpr double HAVE_Y = 63;
    constexpr double BUTTONS_Y = 84;
    composeWithoutBlur(Shrouds::STANDARD);
    deal_ = externalData()->get<DailyDealsModel::Deal>("deal");
    ware_ = ware();
    addLabel(localeText("store.quantity.title", {ware_.name}), 0, TITLE_Y,
             {.size = 30, .widest = 440});
    addChoice();
    total_ =
        addPart<Amount>(0, TOTAL_Y,
                        {.coin = ware_.isSilver ? "storeQuantitySilverIcon" : "cardPointIconPopup",
                         .size = 28,
                         .widest = 200});
    addBalance(0, HAVE_Y, ware_.isSilver, Letters::WHITE);
    addButton("storeQuantityCancel", localeText("store.quantity.cancel"), -204, BUTTONS_Y,
              {.sound = ClickSounds::NONE}, [this] { closeFromButton(); });
    addButton("storeQuantityConfirm", localeText("store.quantity.buy"), 14, BUTTONS_Y,
              {.sound = ClickSounds::NONE}, [this] { buy(); });
    change(0);
}

void StoreQuantityPopup::addChoice() {
    constexpr double Y = -56;
    constexpr double SIDE = 99;
    const auto add = [this](const char* picture, double x, std::int32_t by) {
        const auto button = addImageButton(picture, 0, 0, [this, by] { change(by); });
        button->moveTo(x, Y);
        return button;
    };
    fewer_ = add("storeQuantityReduce", -SIDE, -1);
    more_ = add("storeQuantityIncrease", SIDE, 1);
    number_ = addLabel("", 0, Y - 4, {.size = 44});
}

void StoreQuantityPopup::change(std::int32_t by) {
    quantity_ += by;
    number_->setText(std::to_string(quantity_));
    total_->setNumber(ware_.price * quantity_);
    fewer_->setEnabled(quantity_ > 1);
    more_->setEnabled(quantity_ < ware_.most &&
                      ware_.price * (quantity_ + 1) <= balance(ware_.isSilver));
}

void StoreQuantityPopup::buy() {
    deal_ ? dealBuyer_->buyWithQuantity(deal_, quantity_) : buyer_->buyWithQuantity(quantity_);
}

// --- A whole deck

namespace {

// From the cover's left edge, and its upper one.
constexpr platform::Rectangle HOLLOW{194, 92, 372, 490};
constexpr double EDGE = 6;  // of the hollow
constexpr int COLUMNS = 3;

}  // namespace

void DeckBuyPopup::init() {
    requireCms();
    for (const char* sheet : {"ui-01", "ui-options"}) preloadSheet(sheet);
    preloadBackground("background/qm_credits_popup.png");
}

void DeckBuyPopup::compose() {
    composeWithoutBlur(Shrouds::STANDARD);
    const StoreItem* item = items_->get(externalData()->text("itemName"), cmsVersion());
    if (!item) return close();
    addOffer(*item);
    addCards(*item);
}

void DeckBuyPopup::addCards(const StoreItem& item) {
    constexpr double TITLE_Y = 58;
    constexpr double ARROWS_X = 570;
    const auto cover = addPage();
    const std::string name = texts_->getAndParse("store.title2." + item.name, cmsVersion());
    cover->addLabel(name.empty() ? localeText("buyDeck.title") : name, 450, TITLE_Y, {.size = 40});
    cover->addBox("chatBar", HOLLOW.x, HOLLOW.y, HOLLOW.width, HOLLOW.height, 16);
    const auto cards = addPart<DeckCards>(0, 0, cmsVersion(), COLUMNS, HOLLOW.height - 2 * EDGE);
    cards->moveTo(cover->x() + HOLLOW.x + (HOLLOW.width - cards->width()) / 2,
                  cover->y() + HOLLOW.y + EDGE);
    std::vector<UserCard> rows;
    for (const CardBundleItem* card : bundles_->getForDeck(item.value, cmsVersion())) {
        rows.push_back({card->item, card->quantity});
    }
    cards->show(std::move(rows));
    cover->addArrows(cards->list(), {.back = {ARROWS_X, 92}, .on = {ARROWS_X, 534}});
}

void DeckBuyPopup::addOffer(const StoreItem& item) {
    constexpr double X = 722;
    const bool isSilver = item.hard_price != 0;
    const double price = prices_->getPrice(item);
    const auto offer = addPage();
    offer->addLabel(texts_->getAndParse("store.deckDesc." + item.name, cmsVersion()), X, 165,
                    {.size = 20, .color = Letters::BROWN, .width = 186});
    offer
        ->addPart<Amount>(
            X, 250,
            {.coin = isSilver ? "deckPurchaseSilverIcon" : "deckPurchaseCPIcon", .size = 30})
        ->setNumber(price);
    offer->addButton("storeQuantityConfirm", localeText("store.quantity.buy"), X - 96, 280,
                     {.sound = ClickSounds::NONE}, [this, price, isSilver] {
                         buyer_->buyWithQuantity(1);
                         // Who lacks silver may look on.
                         if (!isSilver || price <= balance(true)) close();
                     });
    offer->addButton("storeQuantityCancel", localeText("store.quantity.cancel"), X - 96, 354,
                     {.sound = ClickSounds::NONE}, [this] { closeFromButton(); });
    addBalance(3 - centerX() + X, 446 - centerY(), isSilver, Letters::BROWN);
}

}  // namespace quill
