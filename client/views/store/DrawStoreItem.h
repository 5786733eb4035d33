#pragma once

#include <memory>
#include <string>

#include "base/Inject.h"

namespace platform {
class DisplayObject;
}

namespace quill {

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
    /// The picture that every tile can have.
    static constexpr const char* PICTURE = "store/booster_gold.png";

    /// Also for `__timed_deal`, which is shown as the deal of the moment; null without one.
    std::shared_ptr<StoreItemSprite> build(const StoreItem& item, const std::string& version) const;
    void update(const StoreItem& item, StoreItemSprite& tile, const std::string& version) const;

private:
    void write(const StoreItem& item, StoreItemSprite& tile, const std::string& version) const;
    void showTime(const StoreItem& item, StoreItemSprite& tile) const;

    Inject<Drawer> drawer_;
    Inject<FastEventBus> bus_;
    Inject<LocalizedCMSText> texts_;
    Inject<ServerClock> clock_;
    Inject<StoreItemPriceStrategy> prices_;
    Inject<StoreModel> items_;
    Inject<UserStoreTrackingModel> tracking_;
};

}  // namespace quill
