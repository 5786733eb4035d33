#include <gtest/gtest.h>

#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/currencies/UserStoreTrackingModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/store/DailyDealsModel.h"
#include "client/core/store/StoreDataLoader.h"
#include "client/framework/identity/UserEvent.h"
#include "economy/StoreItem.h"
#include "tests/client/core/collection/Collector.h"

namespace quill {
namespace {

constexpr const char* TABLES = R"({"locale": "__all", "Building": [{"name": "castle"}]})";

struct StoreTrackingTest : testing::Test, Collector {
    StoreTrackingTest() : Collector(test::readObject(TABLES)) {
        listen(StoreTrackingEvent::UPDATED, [this] { log += "updated "; });
    }
    void load(const char* text) { tracking.setData(Received(test::readObject(text))); }

    UserStoreTrackingModel& tracking = get<UserStoreTrackingModel>();
};

TEST_F(StoreTrackingTest, CountsTimesFromTheMomentInWhichItHears) {
    load(R"({"userId": "ann", "cpBoostTimeRemaining": 3600, "freePackTimer": 60, "deckSlots": 9,
             "freePackQuantity": 2, "expireTimesRemaining": {"tent": 60},
             "timeUntilDailyPurchase": {"letter": 60}, "itemsRecord": {"letter": 3},
             "currentTimedDeal": "deal_letter", "currentTimedDealTimer": 60,
             "nextTimedDealTimer": 60})");
    StoreItem letter;
    letter.name = "letter";
    letter.onePerDay = true;
    EXPECT_TRUE(tracking.isLoaded());
    EXPECT_EQ(tracking.boostTimeRemaining(), 3600);
    EXPECT_EQ(tracking.getItemQuantityPurchased("letter"), 3);
    advance(59.5);
    EXPECT_EQ(tracking.freePackTimeRemaining(), 0.5);
    EXPECT_EQ(tracking.getItemExpireTime("tent"), 0) << "the last second doesn't count";
    EXPECT_TRUE(tracking.hasExpireTime("tent"));
    EXPECT_TRUE(tracking.isOnePerDayRestriction(letter));
    EXPECT_EQ(tracking.getCurrentTimedDeal(), "deal_letter");
    EXPECT_FALSE(tracking.shouldRequestNewDeal());
    advance(1);
    EXPECT_EQ(tracking.freePackTimeRemaining(), -0.5);
    EXPECT_FALSE(tracking.isOnePerDayRestriction(letter));
    EXPECT_EQ(tracking.getCurrentTimedDeal(), "");
    EXPECT_TRUE(tracking.shouldRequestNewDeal());

    load(R"({"userId": "ann"})");
    EXPECT_EQ(tracking.freePackQuantity(), 2) << "what isn't told stays";
    EXPECT_EQ(tracking.getItemQuantityPurchased("letter"), 0);
    send(UserEvent::CHANGED);
    EXPECT_FALSE(tracking.isLoaded());
}

TEST_F(StoreTrackingTest, CountsCampaigns) {
    load(R"({"campaignUnlocks": {"snail_1": true, "snail_2": true, "snail_3": false, "b": true}})");
    EXPECT_EQ(tracking.getCampaignCount("snail_"), 2);
    EXPECT_EQ(tracking.getCampaignCount("snail_1,snail_3,b"), 2);
}

TEST_F(StoreTrackingTest, TellsWhenAllThatTheShopNeedsIsThere) {
    listen(StoreSystemEvent::CMS_READY, [this] { log += "ready "; });
    api.answer("getUserStoreTrackingOnly", {{"userStoreTracking", {{"userId", "ann"}}}});
    get<StoreDataLoader>().load();
    advance(0.1);
    meta.say({{"route", "latestCms"}, {"version", VERSION}});
    advance(0.1);
    EXPECT_EQ(log, "updated ");
    get<UserCurrencyModel>().setAmount(5);
    get<UserHardCurrencyModel>().setAmount(5, "ann");
    meta.say({{"route", "syncPoints"}, {"_id", "ann"}});
    advance(0.1);
    EXPECT_EQ(log, "updated ");
    meta.say({{"route", "getDailyDealResult"}, {"deals", json::array{{{"card", "squire"}}}}});
    advance(0.1);
    EXPECT_EQ(log, "updated ready ");
    EXPECT_EQ(get<DailyDealsModel>().getPrimaryDeal()->card, "squire");
}

}  // namespace
}  // namespace quill
