#include <gtest/gtest.h>

#include <fstream>

#include "client/controller/DialogPopupController.h"
#include "client/controller/Layers.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/controller/WindowEvent.h"
#include "client/core/content/CMSLoader.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/packs/UserPacksModel.h"
#include "client/core/store/DailyDealsModel.h"
#include "client/core/store/RedeemPromoCode.h"
#include "client/core/store/StoreItemBuyer.h"
#include "client/core/store/StoreListGenerator.h"
#include "tests/support/Player.h"

namespace quill {
namespace {

class ShopTest : public testing::Test, protected test::Player {
protected:
    ShopTest() {
        std::ofstream(folder.path / "codes.json")
            << R"([{"code": "RICH", "reward": ["cardPoints,2000"]}])";
        get<RedeemPromoCode>().execute("RICH", [](bool) {});
        advance(2);
        get<WindowController>().hideAll();
        go(States::STORE_MAIN);
    }
    std::int32_t points() { return get<UserCurrencyModel>().amount(); }
};

TEST_F(ShopTest, WhatWasPaidForIsThereWheneverThePlugIsPulled) {
    constexpr double FRAME = 1.0 / 60;
    const std::string version = get<CMSLoader>().getLatestKnownVersion();
    ASSERT_EQ(points(), 2200);
    for (int frames = 0; frames < 5; ++frames) {
        SCOPED_TRACE(frames);
        get<StoreItemBuyer>().clickItem("mini_pack", version);
        get<StoreItemBuyer>().buyWithQuantity(1);
        if (frames > 0) advance(frames * FRAME);
        server.stop();
        advance(1);
        server.start();
        advance(20);
        get<WindowController>().hideAll();
        EXPECT_EQ(points(), 2200 - 120 * (frames + 1));
        EXPECT_EQ(get<UserPacksModel>().count(), frames + 1);
    }
}

TEST_F(ShopTest, OffersTodaysCardHoweverMidnightWasMissed) {
    for (const bool isAsleep : {false, true}) {
        SCOPED_TRACE(isAsleep ? "the machine slept" : "the line was down");
        const std::string card = get<DailyDealsModel>().getPrimaryDeal()->card;
        go(States::START_SCREEN);
        if (!isAsleep) server.stop();
        clock.setWallTime(clock.wallTime() + 24 * 3600 * 1000);
        if (!isAsleep) server.start();
        advance(10);
        go(States::STORE_MAIN);
        EXPECT_NE(get<DailyDealsModel>().getPrimaryDeal()->card, card);
    }
}

TEST_F(ShopTest, NobodyWaitsBeforeItsDoorForWhatNeverComes) {
    for (const char* screen : {States::STORE_MAIN, States::OPEN_PACKS}) {
        SCOPED_TRACE(screen);
        go(States::START_SCREEN);
        get<UserHardCurrencyModel>().setAmount(1, "somebody else");
        server.stop();
        go(screen);
        const auto isWaitingShown = [this] {
            return !get<ViewController>().getTransitionView().children().empty();
        };
        EXPECT_TRUE(isWaitingShown());
        advance(30);
        EXPECT_FALSE(isWaitingShown());
        EXPECT_EQ(state(), States::START_SCREEN);
        EXPECT_FALSE(get<ViewController>().isLocked());
        EXPECT_TRUE(get<WindowController>().isShown("AlertDialogView"));
        get<DialogPopupController>().hideDialogs();
        server.start();
        advance(10);
        go(screen);
        EXPECT_EQ(state(), screen);
    }
}

TEST_F(ShopTest, ACountOnItsDoorTellsOfNewOffersUntilTheyWereSeen) {
    const std::string version = get<CMSLoader>().getLatestKnownVersion();
    EXPECT_EQ(state(), States::STORE_MAIN);
    EXPECT_FALSE(get<StoreListGenerator>().getList(version).empty());
    EXPECT_EQ(get<StoreListGenerator>().getUnviewedCount(version), 0);
}

}  // namespace
}  // namespace quill
