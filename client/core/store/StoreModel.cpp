/*
 * Decides which rows of the store table a player may see, and works out prices and titles for
 * them. The lists build on each other: all() drops what isn't in production unless this is a beta,
 * allLoadable() drops what isVisible() rejects, and allVisible() drops the timed deals.
 * StoreItemPriceStrategy adds the player's campaign count to the price and the localized texts to
 * the name.
 */
#include "client/core/store/StoreModel.h"

#include <algorithm>
#include <cstdlib>

#include "client/core/account/User.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/currencies/ShowNotEnoughCP.h"
#include "client/core/currencies/UserStoreTrackingModel.h"
#include "client/core/ranks/UserRankModel.h"
#include "client/core/servers/ServerClock.h"
#include "client/framework/config/AppVersionModel.h"
#include "client/framework/config/BuildSettings.h"
#include "client/framework/config/Config.h"

namespace quill {

INJECTABLE(StoreModel)
INJECTABLE(StoreItemPriceStrategy)

std::vector<const StoreItem*> StoreModel::all(std::string_view version) {
    auto items = byOrdinal(version);
    if (!config_->beta) std::erase_if(items, [](const auto* item) { return !item->production; });
    return items;
}

std::vector<const StoreItem*> StoreModel::allLoadable(std::string_view version) {
    auto items = all(version);
    std::erase_if(items, [this](const auto* item) { return !isVisible(*item); });
    return items;
}

std::vector<const StoreItem*> StoreModel::allVisible(std::string_view version) {
    auto items = allLoadable(version);
    std::erase_if(items, [](const auto* item) { return item->isTimedDeal; });
    return items;
}

bool StoreModel::isVisible(const StoreItem& item) const {
    return item.visible && isForThisBuild(item) && item.isForRank(rank_->getRank()) &&
           (!item.devOnly || isListed(user_->userName(), settings_->administrators)) &&
           isOldEnough(item);
}

bool StoreModel::isForThisBuild(const StoreItem& item) const {
    // atoi reads leading digits only, so "12.3" counts as 12, and text without a number as 0,
    // which fails every positive minVersion.
    const int build = std::atoi(version_->get().c_str());
    // Zero means no bound, and both bounds are inclusive: with 100 and 120, build 120 still passes
    // and 121 doesn't.
    return (item.minVersion == 0 || build >= item.minVersion) &&
           (item.maxVersion == 0 || build <= item.maxVersion);
}

bool StoreModel::isOldEnough(const StoreItem& item) const {
    constexpr double HOUR = 3600;  // seconds
    const double created = user_->getTimeCreated();
    // An unknown creation time, 0, holds nothing back. An account made 7200 seconds ago is 2 hours
    // old, enough for a minimum of 2 but not of 3.
    return created == 0 || !(item.minPlayTimeHours > 0) ||
           (clock_->now() - created) / HOUR >= item.minPlayTimeHours;
}

void StoreItemPriceStrategy::postConstruct() {
    // Registers a lookup for this kind, by which a name and version give price and title. It
    // quotes points only, and an unknown item gives an empty Ware.
    wares_->add(KIND, [this](const std::string& name, const std::string& version) {
        const StoreItem* item = items_->get(name, version);
        return item ? Ware{getSoftPrice(*item), titleOf(*item, version)} : Ware();
    });
}

std::string StoreItemPriceStrategy::titleOf(const StoreItem& item,
                                            const std::string& version) const {
    const std::string title =
        texts_->getAndParse("store.title." + item.name, version, {std::to_string(item.count)});
    const std::string second = texts_->getAndParse("store.title2." + item.name, version);
    // Two texts are joined as "A - B", while a single one stands alone. Only a castle without
    // either takes its name from the castle texts.
    if (!title.empty() && !second.empty()) return title + " - " + second;
    if (title.empty() && second.empty() && item.type == StoreType::CASTLE) {
        return texts_->getAndParse("_castle." + item.value, version);
    }
    return title + second;
}

double StoreItemPriceStrategy::getSoftPrice(const StoreItem& item) const {
    return item.getSoftPrice(tracking_->getCampaignCount(item.value));
}

double StoreItemPriceStrategy::getHardPrice(const StoreItem& item) const {
    return item.getHardPrice(tracking_->getCampaignCount(item.value));
}

}  // namespace quill
