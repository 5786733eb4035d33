#include "client/views/store/DailyDealSprite.h"

#include "client/core/currencies/UserStoreTrackingModel.h"
#include "client/core/store/StoreDataLoader.h"
#include "client/framework/localization/LocalizationRepository.h"
#include "client/framework/localization/TimerDisplay.h"
#include "client/ui/Amount.h"
#include "client/ui/Countdown.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/DrawCard.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"

namespace quill {

INJECTABLE(DailyDealSprite)

namespace {

constexpr double MIDDLE = 170;
constexpr double TITLE_Y = 12;
constexpr double CARD_Y = 192;
constexpr double CARD_SCALE = 0.76;
constexpr double PRICE_Y = 404;
constexpr double TIME_Y = 434;
constexpr double TITLE_WIDTH = 280;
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
    const Spell* spell = spells_->getSpell(deal_->card, version_);
    if (spell && spell->category != "starter") {
        card_->showRarity(texts_->getText("rarity." + spell->category), spell->category);
    }
    add(card_.get(), MIDDLE, CARD_Y);
    addLabel(texts_->getText("store.cardOfTheDay"), MIDDLE, TITLE_Y,
             {.size = 26, .widest = TITLE_WIDTH});
    addPart<Amount>(
        MIDDLE, PRICE_Y,
        {.coin = deal_->hardCurrency ? "bpIconStoreTile" : "cpIconStoreTile", .size = 30})
        ->setNumber(deal_->price);
}

void DailyDealSprite::countDown() {
    time_->removeChildren(true);
    const double left = std::max(0.0, tracking_->dailyDealTimeRemaining());
    time_
        ->addPart<Countdown>(0, 0, TextStyle{.size = 20},
                             [this](double seconds) { return times_->forTimedStoreItem(seconds); })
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
