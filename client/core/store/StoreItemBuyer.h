#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "base/Received.h"
#include "client/controller/BusDispatcher.h"
#include "wire/messages/Store.h"

namespace quill {

class AnalyticsController;
class DailyDealBuyer;
class DialogPopupController;
class DraftLoader;
class GetAnyItemPrice;
class LocalizedCMSText;
class ShowNotEnoughCP;
class ShowStoreOutOfDate;
class SocketMetaGameRequestManager;
class SoundSystem;
class StoreItem;
class StoreItemPriceStrategy;
class StoreModel;
class UserCurrencyModel;
class UserHardCurrencyModel;
class UserStoreTrackingModel;
class WindowController;

/// What is being bought, and the content version that says what it costs.
struct StorePurchaseContext {
    const StoreItem* item = nullptr;
    std::string version;
};

/// Buys what the shop offers: asks the player, then the server, once for each tap. What was bought
/// comes as a reward, and balances are told by the server.
class StoreItemBuyer : public BusDispatcher {
public:
    void postConstruct();

    void clickItem(const std::string& name, const std::string& version);
    void attemptPurchase(const std::string& name, const std::string& version);
    /// So many of the item that the player was asked about last.
    void buyWithQuantity(std::int32_t quantity, bool useSilverExchange = false);

private:
    struct Order {
        std::optional<std::int32_t> quantity;
        bool useSilverExchange = false;
    };

    const StoreItem* find(const std::string& name, const std::string& version) const;
    void onUnknown();
    void askToConfirm();
    std::string titleOf(const StoreItem& item, const std::string& version) const;
    /// Whether the player can pay; if not, they are told what else they can do.
    bool canPay(const Order& order);
    void order(const Order& order);
    Chain<> ask(StorePurchaseContext purchase, Order order);
    void onRefused(const std::string& status);
    void track(const StoreItem& item, const wire::ItemBought& result);
    void open(const char* window);

    Inject<AnalyticsController> analytics_;
    Inject<DailyDealBuyer> dailyDeal_;
    Inject<DialogPopupController> dialogs_;
    Inject<DraftLoader> tournaments_;
    Inject<GetAnyItemPrice> allPrices_;
    Inject<LocalizedCMSText> texts_;
    Inject<ShowNotEnoughCP> shortage_;
    Inject<ShowStoreOutOfDate> outOfDate_;
    Inject<SocketMetaGameRequestManager> meta_;
    Inject<SoundSystem> sound_;
    Inject<StoreItemPriceStrategy> prices_;
    Inject<StoreModel> items_;
    Inject<UserCurrencyModel> points_;
    Inject<UserHardCurrencyModel> silver_;
    Inject<UserStoreTrackingModel> tracking_;
    Inject<WindowController> windows_;
    StorePurchaseContext purchase_;
};

}  // namespace quill
