#include "client/core/store/DailyDealBuyer.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/WindowController.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/collection/DeckCopyLimitStrategy.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/currencies/ShowNotEnoughCP.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/core/store/StoreSystemEvent.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "rules/state/cards/GetCardInfo.h"

namespace quill {

INJECTABLE(DailyDealAllowedStrategy)
INJECTABLE(DailyDealBuyer)

namespace {

constexpr const char* KIND = DailyDealsModel::KIND;

constexpr const char* ENOUGH_COPIES = "dialog.body.haveDailyDeal";
constexpr DialogPopupController::Refusal REFUSALS[] = {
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
    const Currency currency = deal->hardCurrency ? Currency::SILVER : Currency::CARD_POINTS;
    const auto payWithSilver = [this, deal](std::int32_t) {
        order({.useSilverExchange = true}, deal);
    };
    if (!shortage_->canPay(deal->price, currency, {KIND, deal->day, 1, version, payWithSilver})) {
        return;
    }
    windows_->showWindow(StoreWindows::QUANTITY, DataMap::with("itemName", KIND, "deal", deal));
}

void DailyDealBuyer::buyWithQuantity(const Deal& deal, std::int32_t quantity) {
    order({.quantity = quantity}, deal);
}

void DailyDealBuyer::order(wire::BuyDailyDeal order, const Deal& deal) {
    if (runAlone(ask(std::move(order), deal))) sound_->playSound(SoundKey::BUY_ITEM);
}

Chain<> DailyDealBuyer::ask(wire::BuyDailyDeal order, Deal deal) {
    order.cardName = deal->card;
    order.price = deal->price;
    const auto answer = co_await meta_->ask(std::move(order));
    if (!answer) co_return;
    if (windows_->isShown(StoreWindows::QUANTITY)) windows_->hideWindow(StoreWindows::QUANTITY);
    if (!answer->error.empty()) co_return dialogs_->refusal(REFUSALS, answer->error);
    analytics_->trackBPSpend(KIND, {}, deal->card, {}, static_cast<std::int32_t>(deal->price),
                             false);
    send(DailyDealEvent::UPDATE);
}

}  // namespace quill
