#include "client/core/currencies/ShowNotEnoughCP.h"

#include <algorithm>
#include <utility>

#include "base/Util.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/WindowController.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/servers/ServerConfigData.h"
#include "economy/SilverExchange.h"

namespace quill {

INJECTABLE(CPSilverExchangeStrategy)
INJECTABLE(GetAnyItemPrice)
INJECTABLE(ShowNotEnoughCP)

std::int32_t CPSilverExchangeStrategy::getRequiredSilver(double cardPoints) const {
    return silverFor(cardPoints, server_->cpSilverExchangeRate);
}

Ware GetAnyItemPrice::find(std::string_view kind, const std::string& item,
                           const std::string& version) const {
    const auto found = wares_.find(kind);
    return found == wares_.end() ? Ware() : found->second(item, version);
}

void ShowNotEnoughCP::postConstruct() {
    listen(HCBuyEvent::NEED_BIT_POINTS, &ShowNotEnoughCP::onTooLittleSilver);
}

bool ShowNotEnoughCP::canPay(double price, Currency currency, Shortage wish) {
    const auto isMore = [price](const Balance& balance) { return price > balance.amount(); };
    if (currency == Currency::CARD_POINTS && isMore(*points_)) {
        execute(std::move(wish));
    } else if (currency == Currency::SILVER && isMore(*silver_)) {
        send(HCBuyEvent::NEED_BIT_POINTS, static_cast<std::int32_t>(price));
    } else if (currency == Currency::SHARDS && isMore(*shards_)) {
        dialogs_->basic(localeText("collection.notEnoughCraftPoints"));
    } else {
        return true;
    }
    return false;
}

void ShowNotEnoughCP::execute(Shortage shortage) {
    if (server_->cpSilverExchangeRate == 0) {
        dialogs_->basic(localeText("store.notEnoughCP"));
        return;
    }
    const std::int32_t lack = missing(shortage);
    const std::int32_t silver = exchange_->getRequiredSilver(lack);
    if (silver > silver_->amount()) {
        dialogs_->basic(localeText("store.notEnoughOfBoth",
                                   {NumberUtil::commas(lack), NumberUtil::commas(silver),
                                    NumberUtil::commas(silver_->amount())}));
        return;
    }
    analytics_->silverExchangeShown(shortage.type, shortage.item);
    windows_->showWindow(Windows::CP_PROMPT, DataMap::with("shortage", std::move(shortage)));
}

std::int32_t ShowNotEnoughCP::wholePrice(const Shortage& shortage) const {
    const double price = prices_->execute(shortage.type, shortage.item, shortage.version);
    return static_cast<std::int32_t>(price * (shortage.quantity == 0 ? 1 : shortage.quantity));
}

std::int32_t ShowNotEnoughCP::missing(const Shortage& shortage) const {
    // Points may come while the player thinks it over.
    return std::max(wholePrice(shortage) - points_->amount(), 0);
}

std::string ShowNotEnoughCP::title(const Shortage& shortage) const {
    const std::string title = prices_->find(shortage.type, shortage.item, shortage.version).title;
    const bool isOne = title.empty() || shortage.quantity < 2;
    return isOne ? title : std::to_string(shortage.quantity) + " × " + title;
}

void ShowNotEnoughCP::onTooLittleSilver() { dialogs_->basic(localeText("store.notEnoughBP")); }

}  // namespace quill
