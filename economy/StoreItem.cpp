/*
 * Prepares a shop row's dates at loading, then answers from them and from the player's campaigns
 * whether it is on sale and for how much.
 */
#include "economy/StoreItem.h"

#include <cmath>

#include "base/Dates.h"
#include "base/Split.h"

namespace quill {

void StoreItem::load(const json::object& row) {
    ServerLoaded::load(row);
    startsTime_ = readContentDate(startDate);
    endsTime_ = readContentDate(endDate);
}

bool StoreItem::isInSeason(double now) const {
    // Both bounds count as within the season.
    if (startDate.empty() || endDate.empty()) return true;
    return startsTime_ <= now && now <= endsTime_;
}

bool StoreItem::hasFilter(std::string_view filter) const { return hasPart(filters, ',', filter); }

double StoreItem::shareToPay(std::int32_t unlockedCampaigns) const {
    // Also keeps a count of 0 out of the division below.
    if (type != StoreType::CAMPAIGNS || count == 0) return 1;
    // With 1 of 4 campaigns unlocked, 3/4 remain to pay: a price of 1000 becomes 750.
    return double(count - unlockedCampaigns) / count;
}

double StoreItem::getSoftPrice(std::int32_t unlockedCampaigns) const {
    return std::floor(price * shareToPay(unlockedCampaigns));
}
double StoreItem::getHardPrice(std::int32_t unlockedCampaigns) const {
    return std::floor(hard_price * shareToPay(unlockedCampaigns));
}

}  // namespace quill
