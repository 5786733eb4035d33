#pragma once

#include "wire/Record.h"

/// Purchases, and the player's purse.
namespace wire {

// ---- The purse ----

/// Also without being asked, whenever something has changed.
struct SyncPoints {
    static constexpr const char* ROUTE = "syncPoints";
    std::string _id;  // the account
    std::int64_t card_points = 0;
    std::int64_t shards = 0;
    std::int64_t hard_currency = 0;
};
BOOST_DESCRIBE_STRUCT(SyncPoints, (), (_id, card_points, shards, hard_currency))

using RequestCurrency = Bare<"requestCurrency", SyncPoints>;

// ---- The store ----

struct ItemBought {
    static constexpr const char* ROUTE = "purchasingResult";
    std::string status;  // "success", or why not
    std::string itemName;
    std::optional<std::int64_t> quantity;
    std::optional<bool> useSilverExchange;
    std::optional<std::int64_t> totalHcSpent;  // silver
    std::optional<std::int64_t> hcSpend;       // for each
};
BOOST_DESCRIBE_STRUCT(ItemBought, (),
                      (status, itemName, quantity, useSilverExchange, totalHcSpent, hcSpend))

struct BuyStoreItem {
    static constexpr const char* ROUTE = "buyStoreItem";
    using Answer = ItemBought;
    std::string itemName;
    bool useSilverExchange = false;  // for the points that the player lacks
    std::string cmsVersion;
    std::optional<std::int32_t> quantity;
};
BOOST_DESCRIBE_STRUCT(BuyStoreItem, (), (itemName, useSilverExchange, cmsVersion, quantity))

using StoreItemSeen = Bare<"sawStoreItemResult">;

/// Some offers expire from then on.
struct SawStoreItem {
    static constexpr const char* ROUTE = "sawStoreItem";
    using Answer = StoreItemSeen;
    std::string itemName;
};
BOOST_DESCRIBE_STRUCT(SawStoreItem, (), (itemName))

/// What the player has bought, and what is on offer for how long, in seconds. The fields of the
/// TimedDeal go along.
struct StoreTracking {
    static constexpr const char* ROUTE = "userStoreTrackingResult";
    std::string userId;
    quill::OrderedMap<std::int32_t> itemsRecord;  // how often each was bought
    std::int32_t deckSlots = 0;
    std::int64_t cpBoostTimeRemaining = 0;
    double dailyDealTimer = 0;
    std::optional<double> freePackTimer;
    std::int32_t freePackQuantity = 0;
    std::optional<quill::OrderedMap<bool>> campaignUnlocks;
    quill::OrderedMap<double> expireTimesRemaining;
    quill::OrderedMap<double> timeUntilDailyPurchase;
};
BOOST_DESCRIBE_STRUCT(StoreTracking, (),
                      (userId, itemsRecord, deckSlots, cpBoostTimeRemaining, dailyDealTimer,
                       freePackTimer, freePackQuantity, campaignUnlocks, expireTimesRemaining,
                       timeUntilDailyPurchase))

struct PromoCodeRedeemed {
    static constexpr const char* ROUTE = "redeemPromoCodeResult";
    std::optional<std::string> code;
    TextIfAny error;
    std::optional<std::string> crossPromoGame;
    std::optional<std::string> textValue;
};
BOOST_DESCRIBE_STRUCT(PromoCodeRedeemed, (), (code, error, crossPromoGame, textValue))

struct RedeemPromoCode {
    static constexpr const char* ROUTE = "redeemPromoCode";
    using Answer = PromoCodeRedeemed;
    std::string code;
    TextOrNull steamId;
};
BOOST_DESCRIBE_STRUCT(RedeemPromoCode, (), (code, steamId))

/// Never said by this server.
struct AttributionCode {
    static constexpr const char* ROUTE = "attributionCodeUpdated";
    std::string newCode;
};
BOOST_DESCRIBE_STRUCT(AttributionCode, (), (newCode))

// ---- Deals ----

/// A card that costs less for a day.
struct DailyDeal {
    std::string card;
    double price = 0;  // of one copy, in silver or in card points
    bool sold_out = false;
    std::int32_t quantity = 0;
    bool hardCurrency = false;
    std::string day;  // which it is named for
};
BOOST_DESCRIBE_STRUCT(DailyDeal, (), (card, price, sold_out, quantity, hardCurrency, day))

struct DailyDeals {
    static constexpr const char* ROUTE = "getDailyDealResult";
    std::vector<DailyDeal> deals;
    TextIfAny error;
};
BOOST_DESCRIBE_STRUCT(DailyDeals, (), (deals, error))

using GetDailyDeal = Bare<"getDailyDeal", DailyDeals>;

struct DailyDealBought {
    static constexpr const char* ROUTE = "buyDailyDealResult";
    TextIfAny error;
};
BOOST_DESCRIBE_STRUCT(DailyDealBought, (), (error))

struct BuyDailyDeal {
    static constexpr const char* ROUTE = "buyDailyDeal";
    using Answer = DailyDealBought;
    std::optional<bool> useSilverExchange;
    std::optional<std::int32_t> quantity;
    std::string cardName;
    double price = 0;
};
BOOST_DESCRIBE_STRUCT(BuyDailyDeal, (), (useSilverExchange, quantity, cardName, price))

/// Stands in the StoreTracking, too.
struct TimedDeal {
    static constexpr const char* ROUTE = "requestTimedDealResponse";
    std::optional<double> nextTimedDealTimer;  // seconds
    std::optional<std::string> currentTimedDeal;
    std::optional<double> currentTimedDealTimer;
    TextIfAny error;
};
BOOST_DESCRIBE_STRUCT(TimedDeal, (),
                      (nextTimedDealTimer, currentTimedDeal, currentTimedDealTimer, error))

using RequestTimedDeal = Bare<"requestTimedDeal", TimedDeal>;

}  // namespace wire
