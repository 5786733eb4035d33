#include "server/store/Store.h"

#include <algorithm>
#include <limits>

#include "economy/Days.h"
#include "economy/StoreItem.h"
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
    const std::string& type = purchase.item.type;
    host_.rewards.show(act.account, wire::Purchase{type.empty() ? "pack" : type, purchase.item.name,
                                                   std::int32_t(purchase.count())});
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
    const double now = quill::Days::now(host_.clock);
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

void Store::deliver(const Purchase& purchase) {
    static constexpr std::pair<std::string_view, std::string_view> COUNTED[] = {
        {StoreType::DECK_SLOT, Goods::DECK_SLOT},
        {StoreType::TOURNAMENT, Goods::DRAFT_ENTRY},
        {StoreType::POINTS, Goods::POINTS},
    };
    const auto& [wish, account, item, quantity, cause] = purchase;
    for (const auto& [type, goods] : COUNTED) {
        if (item.type != type) continue;
        return host_.book.change(account, {goods, "", purchase.count()}, cause);
    }
    if (item.type == StoreType::CASTLE) {
        host_.prizes.give(account, {"castleEarned," + item.value}, cause);
    } else if (item.type == StoreType::BOOST) {
        host_.boosts.extend(account, purchase.count());
    } else if (item.type == StoreType::DECK || item.type == StoreType::COMPLETE_SET) {
        const auto& bundle = newest<StoreTable>(host_.versions).bundle(item.value);
        addCards(host_.book, account, bundle.cards, cause);
        if (item.type == StoreType::DECK) addDeck(purchase);
    } else {
        host_.packs.add(account, item.value, purchase.count(), cause);
    }
}

void Store::addDeck(const Purchase& purchase) {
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

}  // namespace server
