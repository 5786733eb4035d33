#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/Inject.h"

namespace quill {

class DailyDealsModel;
class LookAtOffers;
class MetaGameConfig;
class ServerClock;
class StoreItem;
class StoreModel;
class StoreViewedModel;
class UserCastlesModel;
class UserStoreTrackingModel;

/// What the shop offers to this player today: nothing that they can't buy.
class StoreListGenerator {
public:
    /// By `ordinal`; without a filter all of it.
    std::vector<const StoreItem*> getList(std::string_view version,
                                          std::string_view filter = {}) const;
    /// The same for who shows it to the player.
    std::vector<const StoreItem*> look(std::string_view version, std::string_view filter) const;
    /// How much of it is new to them.
    std::int32_t getUnviewedCount(std::string_view version) const;
    /// The player hasn't been to the shop yet, or it has been filled anew.
    bool isAllUnviewed(std::string_view version) const;

private:
    bool isOffered(const StoreItem& item) const;
    /// Of offers that stand for another one that changes.
    bool isThere(const StoreItem& item) const;
    bool isBoughtUp(const StoreItem& item) const;
    bool isInTime(const StoreItem& item) const;

    Inject<DailyDealsModel> deals_;
    Inject<LookAtOffers> looking_;
    Inject<MetaGameConfig> config_;
    Inject<ServerClock> clock_;
    Inject<StoreModel> items_;
    Inject<StoreViewedModel> viewed_;
    Inject<UserCastlesModel> castles_;
    Inject<UserStoreTrackingModel> tracking_;
};

}  // namespace quill
