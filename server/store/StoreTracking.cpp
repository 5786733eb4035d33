#include "server/store/StoreTracking.h"

#include <algorithm>

#include "economy/Days.h"
#include "platform/data/Json.h"
#include "platform/tween/Clock.h"
#include "server/belongings/Book.h"
#include "server/content/Newest.h"
#include "server/currencies/Boosts.h"
#include "server/packs/Packs.h"
#include "server/sessions/StartData.h"
#include "server/sockets/Sockets.h"
#include "server/storage/Database.h"
#include "server/store/Deals.h"
#include "server/store/StoreTable.h"
#include "wire/messages/Api.h"

namespace server {

StoreTracking::StoreTracking(const Host& host, Sockets& sockets, StartData& startData)
    : host_(host), sockets_(sockets) {
    host_.database.run(
        "CREATE TABLE IF NOT EXISTS purchases (account TEXT NOT NULL, item TEXT NOT NULL, "
        "count INTEGER NOT NULL, last INTEGER NOT NULL, PRIMARY KEY (account, item)) "
        "WITHOUT ROWID");
    host_.database.run(
        "CREATE TABLE IF NOT EXISTS seen_offers (account TEXT NOT NULL, item TEXT NOT NULL, "
        "time INTEGER NOT NULL, PRIMARY KEY (account, item)) WITHOUT ROWID");
    startData.add(wire::Api::STORE_TRACKING,
                  [this](const std::string& account, wire::StartData& data) {
                      data.userStoreTracking = describe(account);
                  });
    sockets.whenJoined(META_SERVER, [this](Peer& peer) { tell(peer.account()); });
    sockets.add(Access::PLAYERS, this, &StoreTracking::see);
    host_.book.whenChanged([this](const std::string& account, std::string_view kind) {
        if (kind == Goods::DECK_SLOT) tell(account);
    });
}

std::int64_t StoreTracking::now() const { return host_.clock.wallTime() / 1000; }

std::int64_t StoreTracking::bought(const std::string& account, const std::string& item) const {
    return host_.database.number("SELECT count FROM purchases WHERE account = ? AND item = ?",
                                 {account, item});
}

void StoreTracking::countBought(const std::string& account, const std::string& item,
                                std::int64_t quantity) {
    host_.database.run(
        "INSERT INTO purchases VALUES (?1, ?2, ?3, ?4) ON CONFLICT DO UPDATE "
        "SET count = count + ?3, last = ?4",
        {account, item, quantity, now()});
}

bool StoreTracking::isBoughtToday(const std::string& account, const std::string& item) const {
    const auto row = host_.database.row("SELECT last FROM purchases WHERE account = ? AND item = ?",
                                        {account, item});
    return row && quill::Days::at(double(row->number(0))) == quill::Days::today(host_.clock);
}

std::int64_t StoreTracking::secondsLeft(const quill::StoreItem& item, std::int64_t seen) const {
    return std::max<std::int64_t>(0, seen + item.expireTime - now());
}

bool StoreTracking::isExpired(const std::string& account, const quill::StoreItem& item) const {
    if (item.expireTime == 0) return false;
    const auto row = host_.database.row(
        "SELECT time FROM seen_offers WHERE account = ? AND item = ?", {account, item.name});
    return row && secondsLeft(item, row->number(0)) == 0;
}

void StoreTracking::see(Peer& peer, const wire::SawStoreItem& seen) {
    const auto* item = newest<StoreTable>(host_.versions).find(seen.itemName);
    const int begun = item && item->expireTime != 0
                          ? host_.database.run("INSERT OR IGNORE INTO seen_offers VALUES (?, ?, ?)",
                                               {peer.account(), item->name, now()})
                          : 0;
    if (begun > 0) tell(peer.account());
    peer.send(wire::StoreItemSeen());
}

json::object StoreTracking::describe(const std::string& account) const {
    const auto& store = newest<StoreTable>(host_.versions);
    wire::StoreTracking known{
        .userId = account,
        .deckSlots = std::int32_t(host_.book.amount(account, Goods::DECK_SLOT)),
        .cpBoostTimeRemaining = host_.boosts.secondsLeft(account),
        .dailyDealTimer = host_.deals.secondsToNextDay(),
        .freePackTimer = host_.packs.untilFreePack(account)};
    for (const Row& row :
         host_.database.rows("SELECT item, count FROM purchases WHERE account = ?", {account})) {
        const std::string& name = row.text(0);
        known.itemsRecord[name] = std::int32_t(row.number(1));
        const auto* item = store.find(name);
        if (item && item->onePerDay && isBoughtToday(account, name)) {
            known.timeUntilDailyPurchase[name] = known.dailyDealTimer;
        }
    }
    for (const Row& row :
         host_.database.rows("SELECT item, time FROM seen_offers WHERE account = ?", {account})) {
        const auto* item = store.find(row.text(0));
        if (item)
            known.expireTimesRemaining[item->name] = double(secondsLeft(*item, row.number(1)));
    }
    json::object tracking = wire::write(std::move(known));
    wire::write(host_.deals.describeTimedDeal(), tracking);
    return tracking;
}

void StoreTracking::tell(const std::string& account) const {
    host_.database.afterwards([this, account] {
        sockets_.tell(account, META_SERVER, wire::StoreTracking::ROUTE, describe(account));
    });
}

}  // namespace server
