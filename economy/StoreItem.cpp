#include "economy/StoreItem.h"

#include <cmath>

#include "base/Dates.h"
#include "base/Split.h"

namespace quill {

void StoreItem::fields(Fields& field) {
    field("name", name);
    field("ordinal", ordinal);
    field("type", type);
    field("minVersion", minVersion);
    field("maxVersion", maxVersion);
    field("filters", filters);
    field("price", price);
    field("hard_price", hard_price);
    field("visible", visible);
    field("value", value);
    field("img", img);
    field("displayGroup", displayGroup);
    field("ribbonText", ribbonText);
    field("quantityPerUser", quantityPerUser);
    field("production", production);
    field("minPlayTimeHours", minPlayTimeHours);
    field("count", count);
    field("allowQuantity", allowQuantity);
    field("expireTime", expireTime);
    field("exactBadgeLevel", exactBadgeLevel);
    field("minBadgeLevel", minBadgeLevel);
    field("devOnly", devOnly);
    field("isTimedDeal", isTimedDeal);
    field("showQuantityFlag", showQuantityFlag);
    field("onePerDay", onePerDay);
    field("startDate", startDate);
    field("endDate", endDate);
    field("prereq", prereq);
    field("linkToEventPopup", linkToEventPopup);
}

void StoreItem::load(const json::object& row) {
    ServerLoaded::load(row);
    startsTime_ = readContentDate(startDate);
    endsTime_ = readContentDate(endDate);
}

bool StoreItem::isInSeason(double now) const {
    if (startDate.empty() || endDate.empty()) return true;
    return startsTime_ <= now && now <= endsTime_;
}

bool StoreItem::hasFilter(std::string_view filter) const { return hasPart(filters, ',', filter); }

double StoreItem::shareToPay(std::int32_t unlockedCampaigns) const {
    if (type != StoreType::CAMPAIGNS || count == 0) return 1;
    return double(count - unlockedCampaigns) / count;
}

double StoreItem::getSoftPrice(std::int32_t unlockedCampaigns) const {
    return std::floor(price * shareToPay(unlockedCampaigns));
}
double StoreItem::getHardPrice(std::int32_t unlockedCampaigns) const {
    return std::floor(hard_price * shareToPay(unlockedCampaigns));
}

}  // namespace quill
