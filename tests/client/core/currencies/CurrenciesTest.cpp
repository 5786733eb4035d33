/*
 * Checks that the three currencies follow the server and that silver can make up for missing
 * points. One syncPoints message fills all three models, but only if it names the current player.
 * The shortage tests start from that state and set an exchange rate, on which it depends whether
 * the player gets a plain notice, the sums involved or an offer to exchange.
 */
#include <gtest/gtest.h>

#include "client/core/currencies/ShowNotEnoughCP.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/store/StoreDataLoader.h"
#include "client/framework/identity/UserEvent.h"
#include "rules/state/match/MatchEvent.h"
#include "tests/client/core/collection/Collector.h"

namespace quill {

namespace {
// Has no behaviour of its own. It is there so that the prompt can be opened and its name appears
// in the log.
struct CPPromptView : test::PlainView {};
}  // namespace

INJECTABLE(CPPromptView)

namespace {

struct CurrenciesTest : testing::Test, Collector {
    CurrenciesTest() : Collector({}) {
        get<WindowController>().add<CPPromptView>();
        // The three places take the missing points, the silver they would cost and the silver at
        // hand.
        setTexts({{"store.notEnoughCP", "points!"},
                  {"store.notEnoughBP", "silver!"},
                  {"store.notEnoughOfBoth", "#*:#*>#*"}});
        start<ShowNotEnoughCP>();
        for (const auto& event : {UserCurrencyEvent::UPDATE, UserCurrencyEvent::UPDATE_SHARDS,
                                  UserCurrencyEvent::UPDATE_HARD_CURRENCY}) {
            // Cuts off the 18 characters of the common prefix, so that the log reads UPDATE and
            // the like. A shorter event name would make substr throw.
            listen(event, [this, name = event.name] { log += std::string(name.substr(18)) + " "; });
        }
    }
    std::string sync(const char* user) {
        return say({{"route", "syncPoints"},
                    {"_id", user},
                    {"card_points", 1200},
                    {"shards", 3},
                    {"hard_currency", 40}});
    }

    UserCurrencyModel& points = get<UserCurrencyModel>();
    UserHardCurrencyModel& silver = get<UserHardCurrencyModel>();
    UserShardsModel& shards = get<UserShardsModel>();
};

TEST_F(CurrenciesTest, FollowTheServer) {
    EXPECT_FALSE(points.loaded() || silver.loaded() || shards.loaded());
    get<RequestUserCurrency>().execute();
    EXPECT_EQ(after(0), "requestCurrency ");
    sync("ben");
    EXPECT_FALSE(silver.loaded() || shards.loaded()) << "they are another player's";
    // The message for Ben did not count, so the request is still open and is repeated. After the
    // one for Ann it stays quiet.
    EXPECT_EQ(after(5), "requestCurrency ") << "which is no answer";
    EXPECT_EQ(sync("ann"), "UPDATE UPDATE_HARD_CURRENCY UPDATE_SHARDS ");
    EXPECT_TRUE(points.loaded() && silver.loaded() && shards.loaded());
    EXPECT_EQ(after(20), "");

    say({{"route", "endOfGameCP"}, {"total", 1216}, {"amount", 16}, {"dailyCapped", true}});
    EXPECT_EQ(points.amount(), 1216);
    EXPECT_EQ(points.earned(), 16);
    EXPECT_TRUE(points.dailyClientCapped());
    // The new match forgets what the last one earned, but keeps the total of 1200 + 16.
    send(MatchEvent::RESET);
    EXPECT_EQ(points.amount(), 1216);
    EXPECT_EQ(points.earned(), 0);

    get<Auth>().saveId("ben");
    // After a change of player the old amount is still there. Only loaded() tells that it must not
    // be relied on.
    EXPECT_EQ(silver.amount(), 40);
    EXPECT_FALSE(points.loaded() || silver.loaded() || shards.loaded());
}

TEST_F(CurrenciesTest, SilverMakesUpForMissingPointsWhereTheServerExchangesThem) {
    sync("ann");
    auto& shortages = get<ShowNotEnoughCP>();
    get<GetAnyItemPrice>().add("store", [](const auto&, const auto&) { return Ware{1000}; });
    shortages.execute({"store", "quire", 3, VERSION});
    EXPECT_EQ(after(0), "points! ");

    // The price is 1000 apiece and 1200 points are at hand, so three quires lack 3000 - 1200 =
    // 1800. Silver is rounded up: 1800 * 0.013 = 23.4 becomes 24. A surplus gives 0, never a
    // negative shortage.
    const struct {
        double rate;
        std::int32_t quantity;
        std::int32_t missing;
        std::int32_t silver;
    } rows[] = {
        {0.5, 3, 1800, 900},
        {0.5, 2, 800, 400},
        {0.013, 3, 1800, 24},
        {0.5, 0, 0, 0},  // points have come meanwhile
    };
    for (const auto& row : rows) {
        get<ServerConfigData>().cpSilverExchangeRate = row.rate;
        const Shortage shortage{.type = "store", .item = "quire", .quantity = row.quantity};
        EXPECT_EQ(shortages.missing(shortage), row.missing);
        EXPECT_EQ(get<CPSilverExchangeStrategy>().getRequiredSilver(row.missing), row.silver);
    }
    shortages.execute({"store", "quire", 3, VERSION});
    EXPECT_EQ(after(0), "1,800:900>40 ") << "nobody is offered what they can't pay";
    // 1800 * 0.022 = 39.6, rounded up to 40, is exactly the silver the player owns, so the offer
    // is made.
    get<ServerConfigData>().cpSilverExchangeRate = 0.022;
    shortages.execute({"store", "quire", 3, VERSION});
    EXPECT_EQ(after(0), "CPPromptView ");
    send(HCBuyEvent::NEED_BIT_POINTS, 900);
    EXPECT_EQ(after(0), "silver! ");
}

}  // namespace
}  // namespace quill
