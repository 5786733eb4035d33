#pragma once

#include <cstdint>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/BusListener.h"
#include "base/OrderedMap.h"
#include "client/core/servers/BelongingsLoader.h"
#include "platform/data/JsonFwd.h"
#include "wire/messages/Api.h"
#include "wire/messages/Packs.h"

namespace quill {

class AnalyticsController;
class GetAnyItemPrice;
class ServerConfigData;
class UserPackOpened;
class UserRankModel;
class UserStoreTrackingModel;

namespace PacksEvent {
inline constexpr Event<> UPDATED{"userPacksUpdated"};
}

/// A pack that the player owns and hasn't opened.
struct UserPack {
    static constexpr std::int32_t TIMED_FREE = -99;

    std::string name = {};  // its kind
    std::int32_t id = 0;
    std::int32_t openPrice = 0;  // 0: it can be opened
    std::string openPriceCurrency = {};

    bool isPaidInSilver() const { return openPriceCurrency == "bp"; }
    bool operator==(const UserPack&) const = default;
};

/// The player's packs of one kind.
struct UserPackGroup {
    std::string name;
    bool isTimedFreePack = false;
    std::vector<UserPack> packs = {};  // in the server's order

    /// All of them cost something to open.
    bool isAllLocked() const;
    /// The next one to be opened; null when there is none.
    const UserPack* getTopPack() const { return packs.empty() ? nullptr : &packs.back(); }
};

/// The packs that the player hasn't opened yet, by kind, and the free one that comes with time.
class UserPacksModel : public BusListener {
public:
    using Group = std::shared_ptr<UserPackGroup>;

    void postConstruct();

    /// Takes what the server says.
    void load(const wire::OwnedPacks& packs);
    std::vector<Group> getAsList() const { return groups_; }

    /// Without the free one.
    std::int32_t count() const;
    std::int32_t openableCount() const;

    /// Null where the server offers none.
    Group getTimedFreePack();
    /// Whether the pack of the lessons is to be opened first.
    bool hasNuxPack() const;
    bool willShowFreeTimedPack() const { return !hasNuxPack(); }

    /// In card points; 0 for a pack that costs none.
    std::int32_t getCpUnlockPrice(std::string_view packName, std::int32_t id) const;

    /// The player has seen all that was in the pack.
    void saveOpened(const UserPack& pack);
    /// Gives a group back that was taken out with its last pack.
    void restoreGroup(const Group& group);
    void clearEmpty();

    bool inProgress = false;  // a pack is being opened

private:
    void forget();
    void sort();

    Inject<GetAnyItemPrice> prices_;
    Inject<ServerConfigData> server_;
    Inject<UserPackOpened> acknowledgements_;
    Inject<UserRankModel> rank_;
    Inject<UserStoreTrackingModel> tracking_;
    std::vector<Group> groups_;  // by name
    OrderedMap<Group> timedFree_;
    std::set<std::pair<std::string, std::int32_t>> opened_;  // kind and id
};

/// Lets the server tell the player's packs.
class UserPacksLoader : public BelongingsLoader {
public:
    UserPacksLoader() : BelongingsLoader(wire::Api::PACKS) {}

    void reload() { BelongingsLoader::reload(); }
    void setPacks(const wire::OwnedPacks& packs) { packs_->load(packs); }

protected:
    void take(const json::value& reply) override;
    void giveUp() override;

private:
    Inject<AnalyticsController> analytics_;
    Inject<UserPacksModel> packs_;
};

}  // namespace quill
