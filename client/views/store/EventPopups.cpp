#include <string>

#include "client/core/crafting/SpecialEventModel.h"
#include "client/core/store/SeenOffers.h"
#include "client/core/store/StoreEventModel.h"
#include "client/core/store/StoreItemBuyer.h"
#include "client/core/store/StoreModel.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Amount.h"
#include "client/ui/Figure.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/cards/HeldCard.h"
#include "client/views/store/EventLooks.h"
#include "client/views/store/Performers.h"
#include "client/views/store/StorePopups.h"

namespace quill {

/// The cards that cost less to write for some days, on a small stage. Opened as "promotional" it
/// sells nothing.
class SpecialEventPopup : public BuyPopup {
protected:
    void init() override;
    void onContent() override;
    void compose() override;

private:
    std::string picture() const;
    void addCards(const SpecialEvent& event);
    /// False when the event sells nothing.
    bool addSale(const SpecialEvent& event);

    Inject<CardPool> pool_;
    Inject<EventLooks> looks_;
    Inject<PlatformConstants> platform_;
    Inject<SpecialEventPopupTracking> seen_;
    Inject<StoreItemBuyer> buyer_;
    Inject<StoreItemPriceStrategy> prices_;
    Inject<StoreModel> items_;

    List<std::string> list_;
};

/// Somebody has come to the shop, or a castle: it stands on a small stage between its admirers.
class StoreEventPopup : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    void addAdmirers(const StoreEvent& event);

    Inject<CardPool> pool_;
    Inject<EventLooks> looks_;
    Inject<StoreEventPopupTracking> seen_;
    HeldCard card_;
};

INJECTABLE(SpecialEventPopup)
INJECTABLE(StoreEventPopup)

namespace {

constexpr const char* STAGE = "background/event_bg_compressed_small.png";
// From the middle of the stage.
constexpr double TITLE_Y = -262;
constexpr double WORDS_Y = 218;
constexpr TextStyle TITLE{.size = 36};
constexpr TextStyle WORDS{.size = 22, .color = Letters::BROWN, .width = 770};

}  // namespace

// --- A set of cards

void SpecialEventPopup::init() {
    requireCms();
    preloadSheet("ui-01");
    preloadBackground(STAGE);
}

std::string SpecialEventPopup::picture() const {
    const SpecialEvent* event = looks_->specialEvent(cmsVersion());
    return event && !event->popup.empty() ? "popups/" + event->popup + ".png" : STAGE;
}

void SpecialEventPopup::onContent() { preloadBackground(picture()); }

void SpecialEventPopup::compose() {
    SpecialPopupView::compose();
    const SpecialEvent* event = looks_->specialEvent(cmsVersion());
    if (!event) return close();
    if (hasOption("useSound")) {
        sound_->playSound(SoundKey::LEGENDARY_CARDS);
    }
    addLabel(looks_->titleOf(*event, cmsVersion()), 0, TITLE_Y, TITLE);
    addCards(*event);
    const bool sells = addSale(*event);
    if (!sells) addLabel(looks_->bodyOf(*event, cmsVersion()), 0, WORDS_Y, WORDS);
    if (sells || platform_->isPC()) {
        onTap(*background_, [this] { closeWithSound(); });
    } else {
        closeOnTap();
    }
    seen_->saveSeenPopup(event->name);
}

void SpecialEventPopup::addCards(const SpecialEvent& event) {
    constexpr double SCALE = 0.65;
    constexpr double COLUMN = 265;
    constexpr double TOP = -230;
    constexpr double HEIGHT = 350;
    constexpr double ARROWS_Y = -12;
    list_ = addList<std::string>(
        -1.5 * COLUMN, TOP, 3 * COLUMN, HEIGHT,
        {.rows = 1, .scrollX = true, .cellWidth = COLUMN, .destroyClippedItems = true},
        {.key = [](const std::string& name) { return name; },
         .draw =
             [this, quantity = event.cardQuantityDisplay](const std::string& name) {
                 const auto card = pool_->request(
                     name, nullptr, {.quantity = quantity, .baseCard = true}, cmsVersion());
                 card->setContainerScale(SCALE);
                 return card;
             }});
    list_.setRows(looks_->cards(cmsVersion()));
    addArrows(list_.view(),
              {.back = {49 - centerX(), ARROWS_Y}, .on = {855 - centerX(), ARROWS_Y}, .step = 3});
}

bool SpecialEventPopup::addSale(const SpecialEvent& event) {
    constexpr double BUTTONS_Y = 190;
    const StoreItem* item = items_->get(event.purchaseItem, cmsVersion());
    const bool isPromotional = hasOption("promotional");
    if (!item || item->hard_price == 0 || isPromotional) return false;
    addButton("storeQuantityCancel", localeText("popup.buy.cancel"), -310, BUTTONS_Y,
              {.sound = ClickSounds::NONE}, [this] { closeFromButton(); });
    addPart<Amount>(0, WORDS_Y,
                    {.coin = "deckPurchaseSilverIcon", .size = 30, .color = Letters::BROWN})
        ->setNumber(prices_->getHardPrice(*item));
    addButton("storeQuantityConfirm", localeText("store.quantity.buy"), 120, BUTTONS_Y,
              {.sound = ClickSounds::NONE},
              [this, item] { buyer_->attemptPurchase(item->name, cmsVersion()); });
    return true;
}

// --- A card or a castle

void StoreEventPopup::init() {
    requireCms();
    preloadBackground(STAGE);
}

void StoreEventPopup::compose() {
    constexpr double CARD_SCALE = 0.8;
    constexpr double CARD_Y = -32;
    SpecialPopupView::compose();
    const StoreEvent* event = looks_->storeEvent(cmsVersion());
    if (!event) return close();
    if (hasOption("useSound")) {
        sound_->playSound(SoundKey::FABLED_CARDS);
    }
    closeOnTap();
    addLabel(looks_->titleOf(*event, cmsVersion()), 0, TITLE_Y, TITLE);
    addAdmirers(*event);
    const std::string card =
        event->isCastle() ? std::string(DrawCard::CASTLE) + event->character_display : event->card;
    card_ = HeldCard(pool_->request(card, nullptr, {.baseCard = true}, cmsVersion()));
    card_->setContainerScale(CARD_SCALE);
    card_->setTouchable(false);
    add(card_.get(), 0, CARD_Y);
    addLabel(looks_->bodyOf(*event, cmsVersion()), 0, WORDS_Y, WORDS);
    seen_->saveSeenPopup(event->name);
}

void StoreEventPopup::addAdmirers(const StoreEvent& event) {
    constexpr platform::Point FOOT{292, 146};
    constexpr double SCALE = 1.4;
    if (event.character_display.empty()) return;
    const double scale = SCALE * event.character_scale;
    const auto admirers = addPart<Performers>(0, FOOT.y - Figure::FOOT * scale);
    admirers->addFigure(looks_->bonesOf(event, "red"), -FOOT.x, 0, scale);
    admirers->addFigure(looks_->bonesOf(event, "blue"), FOOT.x, 0, scale)->setScaleX(-scale);
}

}  // namespace quill
