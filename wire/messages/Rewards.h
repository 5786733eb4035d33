#pragma once

#include "wire/Record.h"

/// What players win, and how they stand. The server repeats news until they were seen.
namespace wire {

using ShowReward = Bare<"showReward">;

using FactionUnlocked = Bare<"factionUnlocked">;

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
