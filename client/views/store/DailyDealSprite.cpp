#include "client/views/store/DailyDealSprite.h"

#include "client/core/store/StoreDataLoader.h"
#include "client/core/store/UserStoreTrackingModel.h"
#include "client/framework/localization/LocalizationRepository.h"
#include "client/framework/localization/TimerDisplay.h"
#include "client/ui/Amount.h"
#include "client/ui/Countdown.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/DrawCard.h"
#include "rules/cards/Spell.h"
#include "rules/cards/SpellModel.h"

namespace quill {

INJECTABLE(DailyDealSprite)

namespace {

constexpr double MIDDLE = 170;
constexpr double CARD_Y = 192;
constexpr double CARD_SCALE = 0.9;
constexpr double PRICE_Y = 408;
constexpr double PRICE_RIGHT = 326;
constexpr double TIME_Y = 438;
constexpr double AGAIN = 1;  // seconds

}  // namespace

void DailyDealSprite::postConstruct() {
    Button::postConstruct();
    setHideMouseOver(true);
    time_ = addGroup(MIDDLE, TIME_Y);
    addCard();
    countDown();
    setPivotX(MIDDLE);
}

void DailyDealSprite::addCard() {
    card_ = HeldCard(pool_->request(
        deal_->card, nullptr,
        {.quantity = deal_->quantity > 1 ? deal_->quantity : 0, .baseCard = true}, version_));
    card_->setContainerScale(CARD_SCALE);
    card_->setButtony(true);
    add(card_.get(), MIDDLE, CARD_Y);
    const Spell* spell = spells_->getSpell(deal_->card, version_);
    const bool isStarter = !spell || spell->category == "starter";
    if (!isStarter)
        card_->showRarity(texts_->getText("rarity." + spell->category), spell->category);
    addPrice(isStarter);
}

void DailyDealSprite::addPrice(bool isCentred) {
    const auto price = addPart<Amount>(
        MIDDLE, PRICE_Y,
        Amount::Look{.coin = deal_->hardCurrency ? "bpIconStoreTile" : "cpIconStoreTile",
                     .size = 20});
    price->setNumber(deal_->price);
    if (!isCentred) price->setX(PRICE_RIGHT - price->width() / 2);
}

void DailyDealSprite::countDown() {
    time_->removeChildren(true);
    const double left = std::max(0.0, tracking_->dailyDealTimeRemaining());
    time_
        ->addPart<Countdown>(0, 0, TextStyle{.size = 32},
                             [this](double seconds) { return times_->getTimerDisplay(seconds); })
        ->start(left, [this] {
            deals_->reset();
            renew();
        });
}

void DailyDealSprite::renew() {
    if (tracking_->dailyDealTimeRemaining() > 0) return countDown();
    loader_->loadDailyDeals();
    tracking_->reload();
    tweener_->after(AGAIN, life(), [this] { renew(); });
}

void DailyDealSprite::dispose() {
    if (disposed()) return;
    card_.release();
    Button::dispose();
}

}  // namespace quill
