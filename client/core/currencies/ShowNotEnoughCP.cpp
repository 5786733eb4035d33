#include "client/core/currencies/ShowNotEnoughCP.h"

#include <algorithm>
#include <utility>

#include "client/controller/DialogPopupController.h"
#include "client/controller/WindowController.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "economy/SilverExchange.h"

namespace quill {

INJECTABLE(CPSilverExchangeStrategy)
INJECTABLE(GetAnyItemPrice)
INJECTABLE(ShowNotEnoughCP)

std::int32_t CPSilverExchangeStrategy::getRequiredSilver(double cardPoints) const {
    return silverFor(cardPoints, server_->cpSilverExchangeRate);
}

double GetAnyItemPrice::execute(std::string_view kind, const std::string& item,
                                const std::string& version) const {
    const auto ware = wares_.find(kind);
    return ware == wares_.end() ? 0 : ware->second.price(item, version);
}

std::string GetAnyItemPrice::title(std::string_view kind, const std::string& item,
                                   const std::string& version) const {
    const auto ware = wares_.find(kind);
    return ware == wares_.end() || !ware->second.title ? "" : ware->second.title(item, version);
}

void ShowNotEnoughCP::postConstruct() {
    listen(HCBuyEvent::NEED_BIT_POINTS, &ShowNotEnoughCP::onTooLittleSilver);
}

void ShowNotEnoughCP::execute(const std::string& type, const std::string& item,
                              std::int32_t quantity, const std::string& version,
                              std::function<void(std::int32_t silver)> onAcceptPurchase) {
    if (server_->cpSilverExchangeRate == 0) {
        dialogs_->basic(localeText("store.notEnoughCP"));
        return;
    }
    analytics_->silverExchangeShown(type, item);
    const auto data = std::make_shared<DataMap>();
    data->set("shortage", Shortage{type, item, quantity, version, std::move(onAcceptPurchase)});
    windows_->showWindow(Windows::CP_PROMPT, data);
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
    const std::string title = prices_->title(shortage.type, shortage.item, shortage.version);
    const bool isOne = title.empty() || shortage.quantity < 2;
    return isOne ? title : std::to_string(shortage.quantity) + " × " + title;
}

void ShowNotEnoughCP::onTooLittleSilver() { dialogs_->basic(localeText("store.notEnoughBP")); }

}  // namespace quill
