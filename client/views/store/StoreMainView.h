#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/ui/button/Switch.h"
#include "client/ui/list/List.h"
#include "client/views/screens/MenuScreen.h"

namespace quill {

class DailyDealBuyer;
class DailyDealViewed;
class DailyDealsModel;
class DrawStoreItem;
class LocalizedCMSText;
class PackInfoModel;
class PlatformConstants;
class ReportStoreSawItem;
class RequestNewTimedDeal;
class ServerConfigData;
class StoreDataLoader;
class StoreItem;
class StoreItemBuyer;
class StoreListGenerator;
class StoreModel;
class StoreViewedModel;
class UserStoreTrackingModel;
class WindowController;

/// The shop: a stall whose awning is the tabs, with everything that this player can buy today.
class StoreMainView : public MenuScreen {
public:
    StoreMainView();

protected:
    void init() override;
    void onContent() override;
    void compose() override;

private:
    using Item = const StoreItem*;

    void onStoreReady();
    void onLoadFailed();
    void addItems();
    void addTabs();
    void addHead();
    void addArrows();
    std::string keyOf(const StoreItem& item) const;
    std::shared_ptr<platform::DisplayObject> drawTile(const StoreItem& item);
    void choose(const std::string& filter);
    void showItems();
    void onExpired();
    /// The player has seen them; for some offers the time begins with that.
    void markSeen(const std::vector<Item>& items);
    void buy(const StoreItem& item);

    Inject<DailyDealBuyer> dealBuyer_;
    Inject<DailyDealViewed> viewedDeals_;
    Inject<DailyDealsModel> deals_;
    Inject<DrawStoreItem> tiles_;
    Inject<LocalizedCMSText> texts_;
    Inject<PackInfoModel> odds_;
    Inject<PlatformConstants> platform_;
    Inject<ReportStoreSawItem> report_;
    Inject<RequestNewTimedDeal> newDeal_;
    Inject<ServerConfigData> server_;
    Inject<StoreDataLoader> loader_;
    Inject<StoreItemBuyer> buyer_;
    Inject<StoreListGenerator> offers_;
    Inject<StoreModel> items_;
    Inject<StoreViewedModel> viewed_;
    Inject<UserStoreTrackingModel> tracking_;
    Inject<WindowController> windows_;

    List<Item> list_;
    std::vector<std::pair<std::string, std::shared_ptr<Switch>>> tabs_;  // by filter
    std::string filter_;
    std::shared_ptr<platform::Text> nothing_;  // where all is sold
    std::shared_ptr<Group> arrows_;
};

}  // namespace quill
