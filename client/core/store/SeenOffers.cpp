#include "client/core/store/SeenOffers.h"

#include "client/core/store/DailyDealsModel.h"
#include "client/core/store/TimedOffers.h"
#include "client/framework/storage/ILocalStorage.h"
#include "economy/StoreItem.h"

namespace quill {

INJECTABLE(StoreViewedModel)
INJECTABLE(DailyDealViewed)
INJECTABLE(LookAtOffers)
INJECTABLE(SpecialEventPopupTracking)
INJECTABLE(StoreEventPopupTracking)

namespace {

std::string nameOf(const StoreItem& item) {
    return item.startDate.empty() ? item.name : item.name + "|" + item.startDate;
}

}  // namespace

bool SeenNames::has(const std::string& name) const { return storage_->has(repo_, name); }

void SeenNames::save(const std::string& name) {
    if (!has(name)) storage_->setData(repo_, name, true);
}

bool StoreViewedModel::hasViewed(const StoreItem& item) const { return has(nameOf(item)); }
void StoreViewedModel::saveViewed(const StoreItem& item) { save(nameOf(item)); }

bool DailyDealViewed::hasViewed(const DailyDeal& deal) const { return has(deal.day); }
void DailyDealViewed::saveViewed(const DailyDeal& deal) { save(deal.day); }

void LookAtOffers::execute(const std::vector<const StoreItem*>& offers) {
    for (const StoreItem* offer : offers) {
        viewed_->saveViewed(*offer);
        const auto deal = deals_->getPrimaryDeal();
        if (offer->name == StoreType::DAILY_DEAL && deal) viewedDeals_->saveViewed(*deal);
        if (offer->expireTime != 0) report_->execute(*offer);
    }
}

}  // namespace quill
