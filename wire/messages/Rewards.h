#pragma once

#include "wire/messages/Cards.h"
#include "wire/messages/Packs.h"

/// What players win, and how they stand. The server repeats news until they were seen.
namespace wire {

// ---- Gifts ----

/// Its "type" tells which of the records below it is. All have a "_key", and may say "why".
/// Clients also know "badgeRewardDisplay", "endOfSeasonV3", "endOfSeasonV4", "fbInviteAccepted",
/// "steamEARewards" and "webStoreItem", which this server never gives.
using ShowReward = Bare<"showReward">;

struct PointsGift {
    static constexpr const char* TYPE = "cardPoints";
    std::int32_t amount = 0;
};
BOOST_DESCRIBE_STRUCT(PointsGift, (), (amount))

struct ShardsGift {
    static constexpr const char* TYPE = "shards";
    std::int32_t amount = 0;
};
BOOST_DESCRIBE_STRUCT(ShardsGift, (), (amount))

struct SilverGift {
    static constexpr const char* TYPE = "silverAward";
    std::int32_t points = 0;
};
BOOST_DESCRIBE_STRUCT(SilverGift, (), (points))

struct CardsGift {
    static constexpr const char* TYPE = "cards";
    std::vector<std::string> cards;
    quill::OrderedMap<std::int32_t> updates;  // how many of each the player has now
    TextIfAny groupId;                        // those of one are shown once
};
BOOST_DESCRIBE_STRUCT(CardsGift, (), (cards, updates, groupId))

struct PackGift {
    static constexpr const char* TYPE = "pack";
    std::string packName;
    std::int32_t count = 0;
    std::int32_t openPrice = 0;
    TextIfAny openPriceCurrency;
    std::optional<OwnedPacks> userAllPacks;
    bool syncOnly = false;  // there is nothing to be shown
};
BOOST_DESCRIBE_STRUCT(PackGift, (),
                      (packName, count, openPrice, openPriceCurrency, userAllPacks, syncOnly))

/// For whoever was there early.
struct EarlyAccessGift {
    static constexpr const char* TYPE = "steamEARewards";
    std::int32_t packCount = 0;
};
BOOST_DESCRIBE_STRUCT(EarlyAccessGift, (), (packCount))

struct CastleGift {
    static constexpr const char* TYPE = "castleEarned";
    std::string castle;
};
BOOST_DESCRIBE_STRUCT(CastleGift, (), (castle))

/// Something was bought, which has come or comes with this.
struct Purchase {
    static constexpr const char* TYPE = "storeItem";
    std::string storeType;
    std::string itemName;
    std::int32_t count = 0;
};
BOOST_DESCRIBE_STRUCT(Purchase, (), (storeType, itemName, count))

/// A gift that has a message of its own.
struct FactionUnlocked {
    static constexpr const char* ROUTE = "factionUnlocked";
    static constexpr const char* TYPE = ROUTE;
    std::string factionName;
    std::optional<CardUpdates> cardUpdates;
};
BOOST_DESCRIBE_STRUCT(FactionUnlocked, (), (factionName, cardUpdates))

/// What a ranked match has changed. It also comes with the match's result.
struct RankedResults {
    static constexpr const char* ROUTE = "rankedResults";
    std::string type;  // "live" for the ladder
    std::string matchId;
    std::optional<std::int32_t> scoreUpdate;  // points that the player has now
    std::int32_t scoreEarned = 0;
    bool winStreak = false;
    // Only of a new rank.
    std::optional<std::int32_t> prevBadgeLevel;
    std::optional<std::int32_t> newBadgeLevel;
    std::optional<std::int32_t> newHighestBadgeLevel;
    // Where decks have ranks of their own. This server knows none.
    std::optional<std::string> deckId;
    std::optional<std::int32_t> deckRank;
    std::optional<std::int32_t> deckStars;
    std::optional<std::int32_t> placementMatchCount;
    std::optional<bool> isPlacementsComplete;
};
BOOST_DESCRIBE_STRUCT(RankedResults, (),
                      (type, matchId, scoreUpdate, scoreEarned, winStreak, prevBadgeLevel,
                       newBadgeLevel, newHighestBadgeLevel, deckId, deckRank, deckStars,
                       placementMatchCount, isPlacementsComplete))

/// A season is over. This is the player's place in the new one.
struct SeasonEnded {
    static constexpr const char* TYPE = "endOfSeasonV2";
    std::int32_t badgeLevel = 0;
    std::int32_t scoreUpdate = 0;
};
BOOST_DESCRIBE_STRUCT(SeasonEnded, (), (badgeLevel, scoreUpdate))

struct RewardReceived {
    static constexpr const char* ROUTE = "rewardReceived";
    std::string key;  // "_key" of the reward
};
BOOST_DESCRIBE_STRUCT(RewardReceived, (), (key))

struct EndOfGamePay {
    static constexpr const char* ROUTE = "endOfGameCP";
    std::int64_t total = 0;
    std::int32_t amount = 0;
    bool capped = false;
    bool dailyCapped = false;
};
BOOST_DESCRIBE_STRUCT(EndOfGamePay, (), (total, amount, capped, dailyCapped))

struct UserRank {
    static constexpr const char* ROUTE = "userRankData";
    std::int32_t rank_live = 0;
    std::int32_t points_live = 0;
    std::int32_t highestBadgeLevel_live = 0;  // rank ever reached
};
BOOST_DESCRIBE_STRUCT(UserRank, (), (rank_live, points_live, highestBadgeLevel_live))

using GetUserRank = Bare<"getUserRankData", UserRank>;

/// Of another player. Asked for over HTTP, many at once.
struct OtherRank {
    std::string id;
    std::int32_t rank = 0;
    std::int32_t score = 0;
};
BOOST_DESCRIBE_STRUCT(OtherRank, (), (id, rank, score))

/// This server has no videos.
struct VideoRedeemed {
    static constexpr const char* ROUTE = "redeemVideoResult";
    TextIfAny error;
};
BOOST_DESCRIBE_STRUCT(VideoRedeemed, (), (error))

struct RedeemVideo {
    static constexpr const char* ROUTE = "redeemVideo";
    using Answer = VideoRedeemed;
    std::string clientId;
    bool background = true;
};
BOOST_DESCRIBE_STRUCT(RedeemVideo, (), (clientId, background))

}  // namespace wire
