#include <gtest/gtest.h>

#include "client/core/castles/UserCastlesModel.h"
#include "client/core/decks/UserDecksLoader.h"
#include "client/core/match/MatchListModel.h"
#include "client/core/session/RewardFeatures.h"
#include "client/framework/http/HttpBus.h"
#include "tests/client/core/collection/Collector.h"

namespace quill {

class ServerAwardedHardCurrency;

namespace {
struct NewCardsQuickView : test::PlainView {};
struct NewPackQuickView : test::PlainView {};
struct EarnCastlePopup : test::PlainView {};
struct EarnCurrencyPopupView : test::PlainView {};
struct EarnShardsPopupView : test::PlainView {};
struct HCPurchaseCompleteView : test::PlainView {};
struct SlowScreen : test::PlainView {};
}  // namespace

INJECTABLE(NewCardsQuickView)
INJECTABLE(NewPackQuickView)
INJECTABLE(EarnCastlePopup)
INJECTABLE(EarnCurrencyPopupView)
INJECTABLE(EarnShardsPopupView)
INJECTABLE(HCPurchaseCompleteView)
INJECTABLE(SlowScreen)

namespace {

struct RewardsTest : testing::Test, Collector {
    RewardsTest() : Collector({}) {
        auto& windows = get<WindowController>();
        windows.add<NewCardsQuickView>();
        windows.add<NewPackQuickView>();
        windows.add<EarnCastlePopup>();
        windows.add<EarnCurrencyPopupView>();
        windows.add<EarnShardsPopupView>();
        windows.add<HCPurchaseCompleteView>();
        std::map<std::string, std::string> texts;
        for (const char* key : {"deckSlots", "deckSlots.plural", "boost.body", "boost.body.days",
                                "tournament.body", "body"}) {
            texts[std::string("store.purchaseComplete.") + key] = std::string(key) + ":#*";
        }
        texts["badgeReward.packUpgrades.body"] = "upgrade:#*";
        setTexts(texts);
        start<RewardFeatures>();
        start<UserDecksLoader>();
        start<ServerAwardedHardCurrency>();
        get<StateController>().startup();
        go(States::START_SCREEN);
        after(1);
    }
    /// What it shows, and whether it is confirmed.
    std::string give(const char* type, json::object reward) {
        reward["route"] = "showReward";
        reward["type"] = type;
        reward["_key"] = std::to_string(++last);
        return say(std::move(reward));
    }
    void closeAll() {
        get<WindowController>().hideAll();
        after(1);
    }

    int last = 0;
};

TEST_F(RewardsTest, AreShownOnceAndConfirmed) {
    api.answer("getStartupPacksOnly", {{"packs", {}}});
    const struct {
        const char* type;
        json::object reward;
        const char* end;
    } rows[] = {
        {"pack", {{"packName", "quire"}}, "NewPackQuickView rewardReceived "},
        {"pack", {{"syncOnly", true}}, "rewardReceived "},
        {"cardPoints", {{"amount", 50}}, "EarnCurrencyPopupView rewardReceived "},
        {"shards", {{"count", 50}}, "EarnShardsPopupView rewardReceived "},
        {"silverAward", {{"points", 5}}, "HCPurchaseCompleteView rewardReceived "},
        {"castleEarned", {{"castle", "snail"}}, "EarnCastlePopup rewardReceived "},
        {"badgeRewardDisplay",
         {{"displayKey", "free_pack_upgrade|3"}},
         "upgrade:3 rewardReceived "},
        {"badgeRewardDisplay", {{"displayKey", "nonsense"}}, "rewardReceived "},
        {"nonsense", {}, ""},
        {"storeItem", {{"storeType", "deckSlot"}, {"count", 1}}, "deckSlots:1 rewardReceived "},
        {"storeItem",
         {{"storeType", "deckSlot"}, {"count", 2}},
         "deckSlots.plural:2 rewardReceived "},
        {"storeItem", {{"storeType", "boost"}, {"count", 48}}, "boost.body:48 rewardReceived "},
        {"storeItem", {{"storeType", "boost"}, {"count", 60}}, "boost.body:60 rewardReceived "},
        {"storeItem", {{"storeType", "boost"}, {"count", 72}}, "boost.body.days:3 rewardReceived "},
        {"storeItem", {{"storeType", "castle"}}, "rewardReceived "},
        {"storeItem", {{"storeType", "packs"}}, "body:#* rewardReceived "},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(std::string(row.type) + " " + platform::writeJson(row.reward));
        const std::string end = give(row.type, row.reward);
        // The server hears of it before this client's log is read.
        const auto sort = [](std::string text) {
            const bool isConfirmed = text.find("rewardReceived ") != text.npos;
            if (isConfirmed) text.erase(text.find("rewardReceived "), 15);
            return text + (isConfirmed ? "rewardReceived " : "");
        };
        EXPECT_EQ(sort(end), row.end);
        closeAll();
    }
    EXPECT_TRUE(get<UserCastlesModel>().hasCastle("snail"));
    --last;
    EXPECT_EQ(give("storeItem", {{"storeType", "packs"}}), "rewardReceived ") << "again";
}

TEST_F(RewardsTest, WaitForEachOther) {
    give("shards", {{"count", 50}});
    EXPECT_EQ(give("silverAward", {{"points", 5}}), "");
    EXPECT_EQ(give("pack", {{"userAllPacks", {}}}), "");
    EXPECT_EQ(give("badgeRewardDisplay", {{"displayKey", "nonsense"}}), "");
    get<WindowController>().hideWindow("EarnShardsPopupView");
    EXPECT_EQ(after(0.4), "rewardReceived ") << "there is nothing to see, so nobody closes it";
    EXPECT_EQ(after(0.4), "rewardReceived NewPackQuickView ");
    get<WindowController>().hideWindow("NewPackQuickView");
    EXPECT_EQ(after(0.4), "rewardReceived HCPurchaseCompleteView ");
}

TEST_F(RewardsTest, WaitForTheMatchToWhichThePlayerIsLedBackUnlessItCantBeHad) {
    get<MatchListModel>().onMatchData(json::array{{{"_id", "m1"}, {"serverId", "meta"}}});
    EXPECT_EQ(give("shards", {{"count", 50}}), "getMatch ");
    EXPECT_EQ(after(5), "");
    EXPECT_EQ(say({{"route", "matchLoaded"}, {"matchId", "m1"}}), "AlertDialogView ");
    get<WindowController>().hideWindow("AlertDialogView");
    EXPECT_EQ(after(0.4), "rewardReceived EarnShardsPopupView ");
}

TEST_F(RewardsTest, LetTheTapPassThatWasOnItsWay) {
    const auto& screen = get<ViewController>();
    for (const char* type : {"storeItem", "shards"}) {
        give(type, {{"storeType", "boost"}, {"count", 1}});
        EXPECT_TRUE(screen.isLocked());
        after(0.6);
        EXPECT_FALSE(screen.isLocked());
        closeAll();
    }
}

TEST_F(RewardsTest, WaitUntilTheTitleHasGone) {
    go(States::SPLASH_SCREEN);
    EXPECT_EQ(give("shards", {{"count", 50}}), "");
    --last;
    EXPECT_EQ(give("shards", {{"count", 50}}), "") << "told again with another login";
    go(States::START_SCREEN);
    EXPECT_EQ(after(1), "rewardReceived EarnShardsPopupView ");
    closeAll();
    EXPECT_EQ(after(1), "");
}

TEST_F(RewardsTest, OfAnotherPlayerAreLeftToThem) {
    get<StateMap>().add<SlowScreen>(States::OPEN_PACKS);
    go(States::OPEN_PACKS);
    EXPECT_EQ(give("shards", {{"count", 50}}), "") << "the screen is loading";
    get<Auth>().saveId("ben");
    get<StateController>().cancel();
    EXPECT_EQ(after(1), "");
}

TEST_F(RewardsTest, AlongWithHttpRepliesAreConfirmedUntilTheServerHasHeard) {
    const auto award = [this](const char* user) {
        get<HttpBus>().dispatch("hcPointsAwarded",
                                {{"userId", user}, {"giftId", "g"}, {"total", 9}});
        return after(0.1);
    };
    EXPECT_EQ(award("ben"), "");
    EXPECT_EQ(award("ann"), "HCPurchaseCompleteView ");
    EXPECT_EQ(api.heard(), "hcReceived ");
    closeAll();
    EXPECT_EQ(award("ann"), "") << "it was seen";
}

}  // namespace
}  // namespace quill
