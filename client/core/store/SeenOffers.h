#pragma once

#include <string>

#include "base/Inject.h"

namespace quill {

struct DailyDeal;
class ILocalStorage;
class StoreItem;

/// What somebody has seen on this device, by name.
class SeenNames {
protected:
    explicit SeenNames(const char* repo) : repo_(repo) {}
    bool has(const std::string& name) const;
    void save(const std::string& name);

private:
    Inject<ILocalStorage> storage_;
    const char* repo_;
};

/// An offer that comes again on another date is new again.
class StoreViewedModel : private SeenNames {
public:
    StoreViewedModel() : SeenNames("storeItemViewed") {}
    bool hasViewed(const StoreItem& item) const;
    void saveViewed(const StoreItem& item);
};

class DailyDealViewed : private SeenNames {
public:
    DailyDealViewed() : SeenNames("dailyDealViewed") {}
    bool hasViewed(const DailyDeal& deal) const;
    void saveViewed(const DailyDeal& deal);
};

class SpecialEventPopupTracking : private SeenNames {
public:
    SpecialEventPopupTracking() : SeenNames("specialEvtPop2") {}
    bool isPopupSeen(const std::string& event) const { return has(event); }
    void saveSeenPopup(const std::string& event) { save(event); }
};

class StoreEventPopupTracking : private SeenNames {
public:
    StoreEventPopupTracking() : SeenNames("evtPop5") {}
    bool isPopupSeen(const std::string& event) const { return has(event); }
    void saveSeenPopup(const std::string& event) { save(event); }
};

}  // namespace quill
