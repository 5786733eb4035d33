#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "client/controller/BusDispatcher.h"

namespace quill {

class DailyDealBuyer;
class DialogPopupController;
class ShowNotEnoughCP;
class SoundSystem;
class StoreItem;
class StoreItemPriceStrategy;
class StoreModel;
class StoreOrders;
class UserStoreTrackingModel;
class WindowController;

/// What is being bought, and the content version that says what it costs.
struct StorePurchaseContext {
    const StoreItem* item = nullptr;
    std::string version;
};

/// Asks players who want something from the shop what they need to know, and orders it.
class StoreItemBuyer : public BusDispatcher {
public:
    void clickItem(const std::string& name, const std::string& version);
    void attemptPurchase(const std::string& name, const std::string& version);
    /// So many of the item that the player was asked about last.
    void buyWithQuantity(std::int32_t quantity, bool useSilverExchange = false);

private:
    const StoreItem* find(const std::string& name, const std::string& version) const;
    void askToConfirm();
    /// Whether the player can pay; if not, they are told what else they can do.
    bool canPay(std::optional<std::int32_t> quantity = {});
    void order(std::optional<std::int32_t> quantity = {}, bool useSilverExchange = false);
    void open(const char* window);

    Inject<DailyDealBuyer> dailyDeal_;
    Inject<DialogPopupController> dialogs_;
    Inject<ShowNotEnoughCP> shortage_;
    Inject<SoundSystem> sound_;
    Inject<StoreItemPriceStrategy> prices_;
    Inject<StoreModel> items_;
    Inject<StoreOrders> orders_;
    Inject<UserStoreTrackingModel> tracking_;
    Inject<WindowController> windows_;
    StorePurchaseContext purchase_;
};

}  // namespace quill
