#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/ui/list/List.h"

namespace quill {

class DailyDealsModel;
class Drawer;
class FastEventBus;
class LocalizedCMSText;
class ServerClock;
class StoreItem;
class StoreItemPriceStrategy;
class StoreItemSprite;
class StoreModel;
class UserStoreTrackingModel;

/// Draws what the shop offers as tiles.
class DrawStoreItem {
public:
    /// What they may show, by its path below "img/".
    std::vector<std::string> pictures(const std::string& version) const;
    /// The items of a list of offers. The card of the day has a tile of its own, and `__timed_deal`
    /// is shown as the deal of the moment.
    ListItems<const StoreItem*> items(const std::string& version) const;

private:
    std::string keyOf(const StoreItem& item) const;
    std::shared_ptr<platform::DisplayObject> build(const StoreItem& item,
                                                   const std::string& version) const;
    void update(const StoreItem& item, StoreItemSprite& tile, const std::string& version) const;
    void write(const StoreItem& item, StoreItemSprite& tile, const std::string& version) const;
    void showTime(const StoreItem& item, StoreItemSprite& tile) const;

    Inject<DailyDealsModel> deals_;
    Inject<Drawer> drawer_;
    Inject<FastEventBus> bus_;
    Inject<LocalizedCMSText> texts_;
    Inject<ServerClock> clock_;
    Inject<StoreItemPriceStrategy> prices_;
    Inject<StoreModel> items_;
    Inject<UserStoreTrackingModel> tracking_;
};

}  // namespace quill
