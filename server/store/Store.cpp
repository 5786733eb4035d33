#include "server/store/Store.h"

#include <algorithm>
#include <limits>

#include "economy/StoreItem.h"
#include "platform/data/Json.h"
#include "platform/tween/Clock.h"
#include "server/accounts/Accounts.h"
#include "server/belongings/Acts.h"
#include "server/collection/Collection.h"
#include "server/content/CardTable.h"
#include "server/content/Newest.h"
#include "server/currencies/Boosts.h"
#include "server/currencies/Currencies.h"
#include "server/decks/Decks.h"
#include "server/packs/Packs.h"
#include "server/prizes/Prizes.h"
#include "server/ranks/Ranks.h"
#include "server/rewards/Rewards.h"
#include "server/store/Deals.h"
#include "server/store/StoreTable.h"
#include "server/store/StoreTracking.h"

namespace server {

namespace StoreType = quill::StoreType;

struct Store::Purchase {
    const wire::BuyStoreItem& wish;
    const std::string& account;
    const quill::StoreItem& item;
    std::int64_t quantity = 1;
    Cause cause;

    /// How much there is in all of them.
    std::int64_t count() const { return std::max(1, item.count) * quantity; }
};

namespace {

Refusal refusal(const wire::BuyStoreItem& wish, const char* status) {
    return Refusal(wire::ItemBought{.status = status, .itemName = wish.itemName});
}

}  // namespace

Store::Store(const Host& host, Acts& acts) : host_(host) { acts.add(this, &Store::buy); }

wire::ItemBought Store::buy(const Act& act, const wire::BuyStoreItem& wish) {
    const Purchase purchase = read(act, wish);
    check(purchase);
    // What the client is told comes in the order in which it happens here.
    const json::value type = purchase.item.type.empty() ? "pack" : json::value(purchase.item.type);
    host_.rewards.show(act.account, {{"type", "storeItem"},
                                     {"storeType", type},
                                     {"itemName", purchase.item.name},
                                     {"count", purchase.count()}});
    wire::ItemBought answer = pay(purchase);
    deliver(purchase);
    host_.tracking.countBought(act.account, purchase.item.name, purchase.quantity);
    host_.tracking.tell(act.account);
    return answer;
}

Store::Purchase Store::read(const Act& act, const wire::BuyStoreItem& wish) const {
    std::string name = wish.itemName;
    if (name == StoreType::TIMED_DEAL) name = host_.deals.timedDeal();
    if (name.empty()) throw refusal(wish, "invalidDate");
    const auto* item = newest<StoreTable>(host_.versions).find(name);
    // Prices may have changed since.
    if (!item || wish.cmsVersion != host_.versions.newest()) throw refusal(wish, "storeOutOfDate");
    const std::int64_t quantity = act.quantity(item->allowQuantity ? quill::MOST_AT_ONCE : 1);
    if (quantity == 0) throw refusal(wish, "error");
    return {wish, act.account, *item, quantity, act.because("buyStoreItem")};
}

void Store::check(const Purchase& purchase) const {
    const quill::StoreItem& item = purchase.item;
    const bool isForSale =
        item.visible && item.production && !item.devOnly && item.type != StoreType::DAILY_DEAL &&
        item.type != StoreType::CAMPAIGNS && (item.price > 0 || item.hard_price > 0);
    if (!isForSale) throw refusal(purchase.wish, "invalidDate");
    checkTime(purchase);
    if (purchase.quantity > mostFor(purchase)) throw refusal(purchase.wish, "haveTooMany");
    if (item.onePerDay && host_.tracking.isBoughtToday(purchase.account, item.name)) {
        throw refusal(purchase.wish, "waitNextDay");
    }
}

void Store::checkTime(const Purchase& purchase) const {
    const quill::StoreItem& item = purchase.item;
    const double now = double(host_.clock.wallTime()) / 1000;
    const auto account = host_.accounts.find(purchase.account);
    const double hours = account ? (now - double(account->created)) / 3600 : 0;
    const bool isOpen =
        item.isForRank(host_.ranks.of(purchase.account).rank) && item.isInSeason(now) &&
        hours >= item.minPlayTimeHours && !host_.tracking.isExpired(purchase.account, item) &&
        (!item.isTimedDeal || host_.deals.timedDeal() == item.name) &&
        (item.prereq.empty() || host_.tracking.bought(purchase.account, item.prereq) > 0);
    if (!isOpen) throw refusal(purchase.wish, "invalidDate");
}

/// So many of them the player may still buy.
std::int64_t Store::mostFor(const Purchase& purchase) const {
    const quill::StoreItem& item = purchase.item;
    std::int64_t most = std::numeric_limits<std::int64_t>::max();
    if (item.quantityPerUser > 0) {
        most = item.quantityPerUser - host_.tracking.bought(purchase.account, item.name);
    }
    if (item.type == StoreType::CASTLE) {
        most = std::min(most, 1 - host_.book.amount(purchase.account, Goods::CASTLE, item.value));
    }
    if (item.type == StoreType::DECK_SLOT) {
        const std::int64_t all = newest<CardTable>(host_.versions).limits().maxDeckSlots;
        most = std::min(most, all - host_.book.amount(purchase.account, Goods::DECK_SLOT));
    }
    return most;
}

wire::ItemBought Store::pay(const Purchase& purchase) {
    const quill::StoreItem& item = purchase.item;
    const bool isSilver = item.hard_price > 0;
    const auto each = std::int64_t(isSilver ? item.getHardPrice() : item.getSoftPrice());
    const bool useSilver = !isSilver && purchase.wish.useSilverExchange;
    std::int64_t silver = 0;
    try {
        silver = host_.currencies.pay(purchase.account, {each * purchase.quantity, isSilver},
                                      useSilver, purchase.cause);
    } catch (const TooLittle&) {
        throw refusal(purchase.wish, "error");
    }
    return {.status = "success",
            .itemName = item.name,
            .quantity = purchase.quantity,
            .useSilverExchange = useSilver,
            .totalHcSpent = silver,
            .hcSpend = isSilver ? each : 0};
}

// ---- What has been bought ----

struct Store::Delivery {
    std::string_view type;
    void (Store::*deliver)(const Purchase& purchase);
};

void Store::deliver(const Purchase& purchase) {
    static constexpr Delivery DELIVERIES[] = {
        {StoreType::DECK, &Store::deliverDeck},
        {StoreType::COMPLETE_SET, &Store::deliverCards},
        {StoreType::CASTLE, &Store::deliverCastle},
        {StoreType::DECK_SLOT, &Store::deliverSlots},
        {StoreType::TOURNAMENT, &Store::deliverEntries},
        {StoreType::POINTS, &Store::deliverPoints},
        {StoreType::BOOST, &Store::deliverBoost},
    };
    const auto found = std::ranges::find(DELIVERIES, purchase.item.type, &Delivery::type);
    const auto deliver = found == std::end(DELIVERIES) ? &Store::deliverPacks : found->deliver;
    (this->*deliver)(purchase);
}

void Store::deliverPacks(const Purchase& purchase) {
    host_.packs.add(purchase.account, purchase.item.value, purchase.count(), purchase.cause);
}

void Store::deliverCards(const Purchase& purchase) {
    const auto& bundle = newest<StoreTable>(host_.versions).bundle(purchase.item.value);
    addCards(host_.book, purchase.account, bundle.cards, purchase.cause);
}

void Store::deliverDeck(const Purchase& purchase) {
    deliverCards(purchase);
    const auto& table = newest<CardTable>(host_.versions);
    const auto& store = newest<StoreTable>(host_.versions);
    const auto& cards = store.bundle(purchase.item.value).deck;
    std::vector<std::string> teams;
    for (const std::string& name : cards) {
        const quill::Spell* card = table.spell(name);
        if (!card || card->team.empty() || std::ranges::count(teams, card->team)) continue;
        teams.push_back(card->team);
    }
    host_.decks.add(purchase.account, std::move(teams), cards, store.deckName(purchase.item.name));
}

void Store::deliverCastle(const Purchase& purchase) {
    host_.prizes.give(purchase.account, {"castleEarned," + purchase.item.value}, purchase.cause);
}

void Store::deliverSlots(const Purchase& purchase) {
    host_.book.change(purchase.account, {Goods::DECK_SLOT, "", purchase.count()}, purchase.cause);
}

void Store::deliverEntries(const Purchase& purchase) {
    host_.book.change(purchase.account, {Goods::DRAFT_ENTRY, "", purchase.count()}, purchase.cause);
}

void Store::deliverPoints(const Purchase& purchase) {
    host_.book.change(purchase.account, {Goods::POINTS, "", purchase.count()}, purchase.cause);
}

void Store::deliverBoost(const Purchase& purchase) {
    host_.boosts.extend(purchase.account, purchase.count());
}

}  // namespace server
