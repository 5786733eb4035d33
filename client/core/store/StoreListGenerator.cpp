/*
 * Narrows the visible items of a content version down to those this player can still buy.
 * getList() does the filtering with isOffered(), look() also passes the result to LookAtOffers,
 * and the unviewed counts are taken from the same list, so they cover only what is on offer.
 */
#include "client/core/store/StoreListGenerator.h"

#include <algorithm>

#include "client/core/castles/UserCastlesModel.h"
#include "client/core/content/MetaGameConfig.h"
#include "client/core/currencies/UserStoreTrackingModel.h"
#include "client/core/servers/ServerClock.h"
#include "client/core/store/DailyDealsModel.h"
#include "client/core/store/SeenOffers.h"
#include "client/core/store/StoreModel.h"

namespace quill {

INJECTABLE(StoreListGenerator)

std::vector<const StoreItem*> StoreListGenerator::getList(std::string_view version,
                                                          std::string_view filter) const {
    auto items = items_->allVisible(version);
    std::erase_if(items, [&](const StoreItem* item) {
        return !isOffered(*item) || (!filter.empty() && !item->hasFilter(filter));
    });
    return items;
}

std::vector<const StoreItem*> StoreListGenerator::look(std::string_view version,
                                                       std::string_view filter) const {
    auto items = getList(version, filter);
    looking_->execute(items);
    return items;
}

bool StoreListGenerator::isAllUnviewed(std::string_view version) const {
    // An empty list counts as all unviewed too, as 0 equals 0.
    return getUnviewedCount(version) == std::ssize(getList(version));
}

std::int32_t StoreListGenerator::getUnviewedCount(std::string_view version) const {
    return static_cast<std::int32_t>(std::ranges::count_if(
        getList(version), [this](const StoreItem* item) { return !viewed_->hasViewed(*item); }));
}

bool StoreListGenerator::isOffered(const StoreItem& item) const {
    // A prerequisite is met once it has been bought at least one time.
    return isThere(item) && !isBoughtUp(item) && isInTime(item) &&
           (item.prereq.empty() || tracking_->getItemQuantityPurchased(item.prereq) > 0);
}

bool StoreListGenerator::isThere(const StoreItem& item) const {
    if (item.name == StoreType::TIMED_DEAL) return !tracking_->getCurrentTimedDeal().empty();
    if (item.name != StoreType::DAILY_DEAL) return true;
    // The shop's entry for the daily deal stays only while there is a primary deal that isn't sold
    // out.
    const auto deal = deals_->getPrimaryDeal();
    return deal && !deal->sold_out;
}

bool StoreListGenerator::isBoughtUp(const StoreItem& item) const {
    const std::int32_t bought = tracking_->getItemQuantityPurchased(item.name);
    // A quantityPerUser of 0 sets no limit; with 3, the item goes after the third purchase.
    if (item.quantityPerUser != 0 && bought >= item.quantityPerUser) return true;
    if (item.type == StoreType::CAMPAIGNS) {
        // Campaigns are counted by their value and not by the item's name, so items that share a
        // value share the count.
        return tracking_->getCampaignCount(item.value) >= item.count;
    }
    if (item.type == StoreType::DECK_SLOT) return tracking_->deckSlots() >= config_->maxDeckSlots;
    return item.type == StoreType::CASTLE && castles_->hasCastle(item.value);
}

bool StoreListGenerator::isInTime(const StoreItem& item) const {
    // An item expires only if it has an expireTime, the player has one on record for it, and
    // nothing of that is left: 0 hides it, 1 still shows it. Without a record it stays.
    const bool isExpired = item.expireTime != 0 && tracking_->hasExpireTime(item.name) &&
                           tracking_->getItemExpireTime(item.name) <= 0;
    return !isExpired && item.isInSeason(clock_->now());
}

}  // namespace quill
