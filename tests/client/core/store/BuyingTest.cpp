#include <gtest/gtest.h>

#include "client/core/castles/UserCastlesModel.h"
#include "client/core/currencies/ShowNotEnoughCP.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/currencies/UserStoreTrackingModel.h"
#include "client/core/draft/DraftLoader.h"
#include "client/core/rewards/ShowRewardsFromServer.h"
#include "client/core/servers/ServerClock.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/store/DailyDealBuyer.h"
#include "client/core/store/StoreItemBuyer.h"
#include "client/core/store/StoreListGenerator.h"
#include "economy/StoreItem.h"
#include "tests/client/core/collection/Collector.h"

namespace quill {

class PurchaseRewards;

namespace {
struct ConfirmDialogView : test::PlainView {};
struct CPPromptView : test::PlainView {};
struct DeckBuyPopup : test::PlainView {};
struct StoreQuantityPopup : test::PlainView {};
}  // namespace

INJECTABLE(ConfirmDialogView)
INJECTABLE(CPPromptView)
INJECTABLE(DeckBuyPopup)
INJECTABLE(StoreQuantityPopup)

namespace {

constexpr const char* TABLES = R"({
    "MetaGameConfig": [{"time": 1, "cardSellStackThreshold": 2, "maxDeckSlots": 9}],
    "Spell": [{"name": "goose", "category": "rare"}],
    "Card": [{"spell_name": "goose"}],
    "Localization": [{"key": "store.title.letter", "text": "Letter"}],
    "Store": [
        {"name": "parcel", "ordinal": 2, "visible": 1, "production": 1, "price": 100, "allowQuantity": 1},
        {"name": "letter", "ordinal": 1, "visible": 1, "production": 1, "price": 60, "filters": "a,b"},
        {"name": "hidden", "production": 1}, {"name": "draft", "visible": 1},
        {"name": "future", "visible": 1, "production": 1, "minVersion": 99999},
        {"name": "summer", "visible": 1, "production": 1, "startDate": "2026/6/1", "endDate": "2026/7/1"},
        {"name": "once", "visible": 1, "production": 1, "quantityPerUser": 1},
        {"name": "after", "visible": 1, "production": 1, "prereq": "once"},
        {"name": "tent", "visible": 1, "production": 1, "expireTime": 60},
        {"name": "keep", "visible": 1, "production": 1, "type": "castle", "value": "keep", "hard_price": 60},
        {"name": "slot", "visible": 1, "production": 1, "type": "deckSlot"},
        {"name": "entries", "type": "tournament", "price": 50},
        {"name": "crew", "visible": 1, "production": 1, "type": "deck", "price": 1200},
        {"name": "__timed_deal", "visible": 1, "production": 1, "type": "__timed_deal"},
        {"name": "deal", "visible": 1, "production": 1, "isTimedDeal": 1, "price": 50}]})";

struct BuyingTest : testing::Test, Collector {
    BuyingTest() : Collector(test::readObject(TABLES)) {
        auto& windows = get<WindowController>();
        windows.add<ConfirmDialogView>();
        windows.add<CPPromptView>();
        windows.add<DeckBuyPopup>();
        windows.add<StoreQuantityPopup>();
        setTexts({{"store.dialog.confirm.body", "#*:#*"},
                  {"store.notEnoughBP", "silver!"},
                  {"store.notEnoughCP", "points!"},
                  {"store.notEnoughOfBoth", "#*:#*>#*"},
                  {"dialog.alreadyPurchased.body", "enough!"},
                  {"dialog.invalidDate.body", "gone!"},
                  {"dialog.waitNextDay.body", "tomorrow!"},
                  {"dialog.body.haveDailyDeal", "have it!"},
                  {"store.outOfDate", "changed!"},
                  {"common.connectionError.body", "line!"}});
        start<ShowNotEnoughCP>();
        start<StoreItemBuyer>();
        get<UserCurrencyModel>().setAmount(200);
        get<UserHardCurrencyModel>().setAmount(10, "ann");
        get<ServerConfigData>().cpSilverExchangeRate = 0.1;
        track({});
        log.clear();
    }
    void track(json::object more) {
        more["userId"] = "ann";
        more["currentTimedDeal"] = "deal";
        more["currentTimedDealTimer"] = 1000;
        get<UserStoreTrackingModel>().setData(Received(more));
    }
    std::string offers(const char* filter = "") {
        std::string names;
        for (const auto* item : get<StoreListGenerator>().getList(VERSION, filter)) {
            names += item->name + " ";
        }
        return names;
    }
    std::string click(const char* item) {
        get<WindowController>().hideAll();
        get<StoreItemBuyer>().clickItem(item, VERSION);
        return after(0.1);
    }
    std::string agree() {
        const auto popup = get<WindowController>().showWindow("ConfirmDialogView");
        popup->events().send(WindowResult::CONFIRMED, popup->externalData());
        return after(0.1);
    }
    std::string answer(json::object result) {
        result["route"] = "purchasingResult";
        meta.say(result);
        return after(0.1);
    }
};

TEST_F(BuyingTest, OffersWhatThisPlayerCanBuyToday) {
    get<ServerClock>().set(1767900000);  // a winter's day, whatever the device believes
    EXPECT_EQ(offers(), "once tent keep slot crew __timed_deal letter parcel ");
    EXPECT_EQ(offers("b"), "letter ");
    get<UserCastlesModel>().add("keep");
    get<ServerClock>().set(1781000000);
    track({{"itemsRecord", {{"once", 1}}},
           {"deckSlots", 9},
           {"expireTimesRemaining", {{"tent", 0}}},
           {"currentTimedDeal", ""}});
    advance(1001);
    EXPECT_EQ(offers(), "summer after crew letter parcel ");
}

TEST_F(BuyingTest, OneTapPaysOnce) {
    EXPECT_EQ(click("letter"), "Letter:60 ");
    EXPECT_EQ(agree(), "buyStoreItem ");
    EXPECT_EQ(meta.lastMessage.at("itemName"), "letter");
    get<StoreItemBuyer>().buyWithQuantity(1);
    EXPECT_TRUE(isLocked());
    EXPECT_EQ(after(1), "");
    EXPECT_EQ(answer({{"status", "success"}, {"itemName", "letter"}}), "");
    EXPECT_FALSE(isLocked());
}

// It may have been sold although no answer came.
TEST_F(BuyingTest, WhoHasSeenWhatTheyBoughtCanBuyAnother) {
    start<ShowRewardsFromServer>();
    start<PurchaseRewards>();
    go(States::START_SCREEN);
    const auto buy = [this] {
        click("letter");
        agree();
        const std::string id = toPlainText(meta.lastMessage.at("requestId"));
        after(30);
        return id;
    };
    const std::string first = buy();
    EXPECT_EQ(buy(), first);
    say({{"route", "showReward"}, {"_key", "a"}, {"type", "storeItem"}, {"itemName", "letter"}});
    after(1);
    EXPECT_NE(buy(), first);
}

TEST_F(BuyingTest, ASecondFingerChangesNothing) {
    click("letter");
    get<StoreItemBuyer>().clickItem("crew", VERSION);
    agree();
    EXPECT_EQ(meta.lastMessage.at("itemName"), "letter");
}

TEST_F(BuyingTest, TheDealOfTheMomentHasItsOwnNameAndPrice) {
    EXPECT_EQ(click("__timed_deal"), ":50 ");
    agree();
    EXPECT_EQ(meta.lastMessage.at("itemName"), "deal");
}

TEST_F(BuyingTest, TournamentsKnowOfTheirEntries) {
    auto& tournaments = get<DraftLoader>();
    tournaments.load(VERSION);
    after(0.1);
    meta.say({{"route", "getDraftStatusResult"}, {"groups", json::array()}});
    after(0.1);
    ASSERT_TRUE(tournaments.isLoaded());
    click("entries");
    agree();
    answer({{"status", "success"}});
    EXPECT_FALSE(tournaments.isLoaded()) << "they ask again";
}

TEST_F(BuyingTest, WhoHasTooLittleHearsWhatElseTheyCanDo) {
    EXPECT_EQ(click("keep"), "silver! ");
    get<UserCurrencyModel>().setAmount(50);
    EXPECT_EQ(click("letter"), "CPPromptView ");
    const auto prompt = get<WindowController>().showWindow("CPPromptView")->externalData();
    prompt->get<Shortage>("shortage").onAcceptPurchase(1);
    EXPECT_EQ(after(0), "buyStoreItem ");
    EXPECT_EQ(meta.lastMessage.at("useSilverExchange"), true);
    answer({{"status", "success"}});
    EXPECT_EQ(click("parcel"), "StoreQuantityPopup ");
    get<StoreItemBuyer>().buyWithQuantity(2);
    EXPECT_EQ(after(0), "150:15>10 ");
    EXPECT_EQ(click("crew"), "DeckBuyPopup ") << "one may always look";
}

TEST_F(BuyingTest, SaysWhyNothingWasSold) {
    const struct {
        const char* status;
        const char* said;
    } rows[] = {{"haveTooMany", "enough! "},
                {"invalidDate", "gone! "},
                {"waitNextDay", "tomorrow! "},
                {"error", "line! "},
                {"storeOutOfDate", "changed! "}};
    for (const auto& row : rows) {
        get<WindowController>().hideAll();
        get<StoreItemBuyer>().attemptPurchase("letter", VERSION);
        agree();
        EXPECT_EQ(answer({{"status", row.status}}), row.said);
        EXPECT_FALSE(isLocked());
    }
    EXPECT_EQ(click("a_crown"), "changed! ");
}

TEST_F(BuyingTest, TheCardOfTheDayIsSoldWhileThereIsUseForIt) {
    const auto deal = std::make_shared<DailyDeal>();
    deal->card = "goose";
    deal->price = 110;
    auto& buyer = get<DailyDealBuyer>();
    buyer.buy(deal, VERSION);
    EXPECT_EQ(after(0), "StoreQuantityPopup ");
    buyer.buyWithQuantity(deal, 1);
    buyer.buyWithQuantity(deal, 1);
    EXPECT_EQ(after(0), "buyDailyDeal ");
    meta.say({{"route", "buyDailyDealResult"}, {"error", "outOfDate"}});
    EXPECT_EQ(after(0.1), "gone! ");
    EXPECT_FALSE(get<WindowController>().isShown("StoreQuantityPopup"));
    own({{"goose", 1}, {"__shiny_goose", 1}});
    get<WindowController>().hideAll();
    log.clear();
    buyer.buy(deal, VERSION);
    EXPECT_EQ(after(0), "have it! ");
}

}  // namespace
}  // namespace quill
