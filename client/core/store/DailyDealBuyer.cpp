#include "client/core/store/DailyDealBuyer.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/WindowController.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/currencies/ShowNotEnoughCP.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/decks/DeckCopyLimitStrategy.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/core/store/StoreSystemEvent.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "rules/state/cards/GetCardInfo.h"

namespace quill {

INJECTABLE(DailyDealAllowedStrategy)
INJECTABLE(DailyDealBuyer)

namespace {

constexpr const char* KIND = "daily_deal";

constexpr const char* ENOUGH_COPIES = "dialog.body.haveDailyDeal";
constexpr struct {
    std::string_view error;
    const char* text;
} REFUSALS[] = {
    {"haveTooMany", ENOUGH_COPIES},
    {"notEnough", "store.notEnoughCP"},
    {"outOfDate", "dialog.invalidDate.body"},
};

}  // namespace

bool DailyDealAllowedStrategy::canBuy(std::string_view card) const {
    const std::string base = GetCardInfo::getBaseSpellName(card);
    return cards_->getQuantity(base) + cards_->getQuantity(std::string(GetCardInfo::SHINY) + base) <
           limits_->getForCrafting();
}

void DailyDealBuyer::postConstruct() {
    prices_->add(
        KIND,
        [this](const std::string& day, const std::string&) {
            const Deal deal = deals_->getByDay(day);
            return deal ? deal->price : 0;
        },
        [this](const std::string& day, const std::string& version) {
            const Deal deal = deals_->getByDay(day);
            return deal ? cardInfo_->getTitleFromName(deal->card, version) : std::string();
        });
}

void DailyDealBuyer::buy(const std::string& version) {
    if (const auto deal = deals_->getPrimaryDeal()) buy(deal, version);
}

void DailyDealBuyer::buy(const Deal& deal, const std::string& version) {
    if (!allowed_->canBuy(deal->card)) {
        sound_->playSound(SoundKey::DEAD_BUTTON);
        dialogs_->basic(localeText(ENOUGH_COPIES));
        return;
    }
    sound_->playSound(SoundKey::UI_BUTTON);
    if (deal->hardCurrency && deal->price > silver_->amount()) {
        return send(HCBuyEvent::NEED_BIT_POINTS, static_cast<std::int32_t>(deal->price));
    }
    if (!deal->hardCurrency && deal->price > points_->amount()) {
        return shortage_->execute(KIND, deal->day, 1, version, [this, deal](std::int32_t) {
            order({.useSilverExchange = true}, deal);
        });
    }
    const auto data = std::make_shared<DataMap>();
    data->set("itemName", KIND).set("deal", deal);
    windows_->showWindow(StoreWindows::QUANTITY, data);
}

void DailyDealBuyer::buyWithQuantity(const Deal& deal, std::int32_t quantity) {
    order({.quantity = quantity}, deal);
}

void DailyDealBuyer::order(wire::BuyDailyDeal order, const Deal& deal) {
    if (!beginLoadingForThis()) return;  // one tap pays once
    sound_->playSound(SoundKey::BUY_ITEM);
    run(ask(std::move(order), deal), [this] { endLoadingForThis(); });
}

Chain<> DailyDealBuyer::ask(wire::BuyDailyDeal order, Deal deal) {
    order.cardName = deal->card;
    order.price = deal->price;
    const auto answer = co_await meta_->ask(std::move(order));
    if (!answer) co_return;
    if (windows_->isShown(StoreWindows::QUANTITY)) windows_->hideWindow(StoreWindows::QUANTITY);
    if (!answer->error.empty()) co_return onRefused(answer->error);
    analytics_->trackBPSpend(KIND, {}, deal->card, {}, static_cast<std::int32_t>(deal->price),
                             false);
    send(DailyDealEvent::UPDATE);
}

void DailyDealBuyer::onRefused(std::string_view error) {
    for (const auto& refusal : REFUSALS) {
        if (refusal.error == error) return void(dialogs_->basic(localeText(refusal.text)));
    }
    dialogs_->connectionError();
}

}  // namespace quill
