/*
 * Holds the unopened packs of the player in groups sorted by name, and the free pack that comes
 * with time. UserPacksLoader passes each reply of the server to load(), which builds the groups
 * anew but leaves out what opened_ already lists. saveOpened() fills that list and has the server
 * told, so a reply that is behind can't bring a seen pack back. Changes to the groups are
 * announced with PacksEvent::UPDATED, except in forget().
 */
#include "client/core/packs/UserPacksModel.h"

#include <algorithm>
#include <cstdlib>

#include "client/core/analytics/AnalyticsController.h"
#include "client/core/currencies/ShowNotEnoughCP.h"
#include "client/core/currencies/UserStoreTrackingModel.h"
#include "client/core/packs/OpenPack.h"
#include "client/core/ranks/UserRankModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/framework/identity/UserEvent.h"
#include "platform/data/Json.h"

namespace quill {

INJECTABLE(UserPacksModel)
INJECTABLE(UserPacksLoader)

namespace {

constexpr std::string_view LESSONS = "mini_pack_nux";
constexpr std::string_view FREE = "mini_pack";
constexpr std::string_view TAW = "taw_pack";
constexpr std::int32_t HIGHEST_LEVEL = 50;

}  // namespace

bool UserPackGroup::isAllLocked() const {
    // An empty group counts as locked too, since no pack in it is free to open.
    return std::ranges::none_of(packs, [](const UserPack& pack) { return pack.openPrice == 0; });
}

void UserPacksModel::postConstruct() {
    listen(UserEvent::CHANGED, &UserPacksModel::forget);
    // "rare_pack:7"
    prices_->add("unlock_pack", [this](const std::string& item, const auto&) {
        // The last colon is the one that counts, so a name may hold colons itself.
        const auto colon = item.rfind(':');
        const std::int32_t id = std::atoi(item.c_str() + colon + 1);
        return Ware{double(getCpUnlockPrice(item.substr(0, colon), id))};
    });
}

// What was opened belongs to one user, so it must not hide packs of the next one.
void UserPacksModel::forget() {
    groups_.clear();
    timedFree_.clear();
    opened_.clear();
    inProgress = false;
}

void UserPacksModel::load(const wire::OwnedPacks& packs) {
    groups_.clear();
    for (const auto& [name, owned] : packs.table) {
        const auto group = std::make_shared<UserPackGroup>(UserPackGroup{name});
        for (const wire::OwnedPack& pack : owned) {
            // The server may not have heard yet that it was seen.
            if (opened_.contains({name, pack.id})) continue;
            group->packs.push_back({name, pack.id, pack.openPrice, pack.openPriceCurrency});
        }
        // Groups whose packs were all left out are added as well; clearEmpty() removes them below
        // and sends the update.
        groups_.push_back(group);
    }
    sort();
    clearEmpty();
}

void UserPacksModel::sort() { std::ranges::sort(groups_, {}, &UserPackGroup::name); }

void UserPacksModel::clearEmpty() {
    // The update goes out even when nothing was removed, and load() relies on that.
    std::erase_if(groups_, [](const Group& group) { return group->packs.empty(); });
    send(PacksEvent::UPDATED);
}

void UserPacksModel::restoreGroup(const Group& group) {
    // The server may have told it anew since, with all its packs.
    if (std::ranges::count(groups_, group->name, &UserPackGroup::name)) return;
    groups_.push_back(group);
    sort();
    send(PacksEvent::UPDATED);
}

std::int32_t UserPacksModel::count() const {
    std::size_t count = 0;
    for (const Group& group : groups_) count += group->packs.size();
    return static_cast<std::int32_t>(count);
}

std::int32_t UserPacksModel::openableCount() const {
    std::int32_t count = this->count();
    for (const Group& group : groups_) {
        // Packs with a price to open still count; only this kind is taken off while it is locked.
        // With 5 packs, 2 of them of this kind, and a free pack that is due, the result is 3 + 1 =
        // 4.
        if (group->name == TAW && !server_->unlockTaw) count -= std::ssize(group->packs);
    }
    if (!willShowFreeTimedPack() || tracking_->freePackTimeRemaining() > 0) return count;
    return count + std::max(tracking_->freePackQuantity(), 1);
}

UserPacksModel::Group UserPacksModel::getTimedFreePack() {
    std::string name(FREE);
    if (server_->levelUpPacks) {
        const std::int32_t rank = rank_->getRank();
        // Ranks 0 to 50 have a pack of their own, such as "mini_pack_lvl12" for rank 12; for
        // others there is none.
        if (rank < 0 || rank > HIGHEST_LEVEL) return nullptr;
        name += "_lvl" + std::to_string(rank);
    }
    // Kept by name, so repeated calls at the same rank return the same group.
    Group& group = timedFree_[name];
    if (!group) {
        group = std::make_shared<UserPackGroup>(
            UserPackGroup{name, true, {{.name = name, .id = UserPack::TIMED_FREE}}});
    }
    return group;
}

bool UserPacksModel::hasNuxPack() const {
    // Relies on the order by name: a kind that sorts before this one makes the answer false.
    return !groups_.empty() && groups_.front()->name == LESSONS;
}

std::int32_t UserPacksModel::getCpUnlockPrice(std::string_view packName, std::int32_t id) const {
    for (const Group& group : groups_) {
        for (const UserPack& pack : group->packs) {
            const bool isMeant = pack.name == packName && pack.id == id;
            // A price in another currency gives 0, just like a pack that isn't found.
            if (isMeant && pack.openPriceCurrency == "cp") return pack.openPrice;
        }
    }
    return 0;
}

void UserPacksModel::saveOpened(const UserPack& pack) {
    // The free one comes again under the same id.
    if (pack.id != UserPack::TIMED_FREE) {
        opened_.emplace(pack.name, pack.id);
        // The server may have told it once more since it was taken out.
        for (const Group& group : groups_) std::erase(group->packs, pack);
        clearEmpty();
    }
    acknowledgements_->sendToServer(pack);
}

void UserPacksLoader::take(const json::value& reply) {
    const auto* packs = platform::member(reply, "packs").if_object();
    // A reply without a "packs" object counts as owning none, and empties the model.
    setPacks(packs ? wire::read<wire::OwnedPacks>(*packs) : wire::OwnedPacks());
}

void UserPacksLoader::giveUp() {
    analytics_->track("Error_Get_Packs");
    BelongingsLoader::giveUp();
}

}  // namespace quill
