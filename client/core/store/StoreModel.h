#pragma once

#include <string_view>
#include <vector>

#include "economy/StoreItem.h"
#include "rules/state/content/CMSTableModel.h"

namespace quill {

class AppVersionModel;
struct BuildSettings;
class Config;
class GetAnyItemPrice;
class LocalizedCMSText;
class ServerClock;
class User;
class UserRankModel;
class UserStoreTrackingModel;

/// What the shop of every content version sells. `get()` knows every row, whoever may see it.
class StoreModel : public CMSTableModel<StoreItem, "Store"> {
public:
    /// All that is on sale, by `ordinal`.
    std::vector<const StoreItem*> all(std::string_view version);
    /// What this player may see of it, and the deals that take turns.
    std::vector<const StoreItem*> allLoadable(std::string_view version);
    /// The same without these deals.
    std::vector<const StoreItem*> allVisible(std::string_view version);

private:
    bool isVisible(const StoreItem& item) const;
    bool isForThisBuild(const StoreItem& item) const;
    bool isOldEnough(const StoreItem& item) const;

    Inject<AppVersionModel> version_;
    Inject<BuildSettings> settings_;
    Inject<Config> config_;
    Inject<ServerClock> clock_;
    Inject<User> user_;
    Inject<UserRankModel> rank_;
};

/// What one of a thing costs this player, and how it is called.
class StoreItemPriceStrategy {
public:
    static constexpr const char* KIND = "store";  // of things that cost points

    void postConstruct();
    double getSoftPrice(const StoreItem& item) const;
    double getHardPrice(const StoreItem& item) const;
    /// In the currency in which it is sold: silver where it has a price in silver.
    double getPrice(const StoreItem& item) const {
        return item.hard_price != 0 ? getHardPrice(item) : getSoftPrice(item);
    }
    std::string titleOf(const StoreItem& item, const std::string& version) const;

private:
    Inject<GetAnyItemPrice> wares_;
    Inject<LocalizedCMSText> texts_;
    Inject<StoreModel> items_;
    Inject<UserStoreTrackingModel> tracking_;
};

}  // namespace quill
