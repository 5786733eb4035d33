#pragma once

#include <string>
#include <vector>

#include "base/Inject.h"

namespace wire {
struct DailyDeal;
}

namespace quill {

class DailyDealsModel;
class ILocalStorage;
class ReportStoreSawItem;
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
    bool hasViewed(const wire::DailyDeal& deal) const;
    void saveViewed(const wire::DailyDeal& deal);
};

/// The player looks at offers: they aren't new any more, and for some of them the time begins.
class LookAtOffers {
public:
    void execute(const std::vector<const StoreItem*>& offers);

private:
    Inject<DailyDealViewed> viewedDeals_;
    Inject<DailyDealsModel> deals_;
    Inject<ReportStoreSawItem> report_;
    Inject<StoreViewedModel> viewed_;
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
