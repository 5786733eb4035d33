#include <gtest/gtest.h>

#include <fstream>

#include "client/controller/MenuEvent.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/currencies/UserStoreTrackingModel.h"
#include "client/core/packs/OpenPack.h"
#include "client/core/packs/UserPacksModel.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/display/Display.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/play/tutorial/NuxModel.h"
#include "tests/support/Player.h"

namespace quill {
namespace {

constexpr platform::Point FREE_PACK{137, 200};
constexpr platform::Point OPEN_NOW{137, 328};
constexpr platform::Point CARD{706, 300};
constexpr platform::Point DESK{300, 620};

class OpenPacksTest : public testing::Test, protected test::Player {
protected:
    OpenPacksTest() { go(States::OPEN_PACKS); }

    std::size_t owned() {
        std::size_t count = 0;
        for (const UserCard& card : get<UserCardsModel>().all()) count += card.quantity;
        return count;
    }
};

TEST_F(OpenPacksTest, LeadsThroughThePackAndBackToTheShelf) {
    const std::size_t before = owned();
    tap(FREE_PACK);
    advance(0.4);
    EXPECT_EQ(owned(), before) << "the parcel is still on its way";
    advance(1.9);
    EXPECT_EQ(owned(), before + 3);
    for (int i = 0; i < 3; ++i) tap(CARD);
    tap(DESK);
    EXPECT_TRUE(get<UserPacksModel>().inProgress) << "the cards aren't all in sight yet";
    advance(0.8);
    for (int i = 0; i < 2; ++i) tap(CARD);  // a look at it
    EXPECT_TRUE(get<UserPacksModel>().inProgress);
    tap(DESK);
    EXPECT_FALSE(get<UserPacksModel>().inProgress);
    EXPECT_GT(get<UserStoreTrackingModel>().freePackTimeRemaining(), 0);
    tap(FREE_PACK);
    EXPECT_FALSE(get<UserPacksModel>().inProgress) << "the next one isn't there yet";
    EXPECT_TRUE(get<StateController>().reloadAllowed);
}

// Or each second a tap on it would be lost.
TEST_F(OpenPacksTest, WhatInvitesATapStaysBeneathTheFinger) {
    const auto touched = get<platform::Display>().stage()->hitTest(OPEN_NOW)->shared_from_this();
    advance(1.1);
    EXPECT_TRUE(touched->isOnStage());
}

TEST_F(OpenPacksTest, LeadsTheHastyOnWhereverTheyTap) {
    tap(FREE_PACK);
    advance(2.3);
    for (int taps = 0; taps < 10; ++taps) {
        tap(CARD);
        advance(0.2);
    }
    EXPECT_FALSE(get<UserPacksModel>().inProgress);
}

TEST_F(OpenPacksTest, APackCanBeCarriedToTheBook) {
    const auto carryTo = [this](platform::Point place, double above = 0) {
        stage.send(platform::StageEvent::POINTER_DOWN, {FREE_PACK.x, FREE_PACK.y, true});
        advance(0.1);
        for (const double way : {0.5, 1.0}) {
            const double x = FREE_PACK.x + way * (place.x - FREE_PACK.x);
            stage.send(platform::StageEvent::POINTER_MOVED, {x, place.y, true});
            advance(0.1);
        }
        stage.send(platform::StageEvent::POINTER_MOVED, {place.x, place.y - above, true});
        stage.send(platform::StageEvent::POINTER_UP, {place.x, place.y - above, false});
        advance(0.1);
        return get<UserPacksModel>().inProgress;
    };
    EXPECT_FALSE(carryTo({FREE_PACK.x + 60, FREE_PACK.y})) << "it falls back on the shelf";
    EXPECT_FALSE(carryTo(CARD, 640)) << "the player went elsewhere";
    EXPECT_TRUE(carryTo(CARD));
}

TEST_F(OpenPacksTest, KeepsAPackUntilItWasSeen) {
    constexpr platform::Point LETTER{137, 500};  // below the free one, which is of its kind
    std::ofstream(folder.path / "codes.json")
        << R"([{"code": "HARE", "reward": ["pack,mini_pack"]}])";
    const json::object request = {{"code", "HARE"}, {"steamId", nullptr}};
    get<SocketService>().send(ServerName::META_GAME_SERVER, "redeemPromoCode",
                              std::make_shared<json::object>(request));
    advance(3);
    tap(DESK);  // away with the good news
    advance(1);
    const auto countAgain = [&] {
        get<UserPacksLoader>().refresh();
        advance(3);
        return get<UserPacksModel>().count();
    };
    EXPECT_EQ(countAgain(), 1);
    tap(LETTER);
    advance(2.3);
    const std::size_t after = owned();
    go(States::START_SCREEN);
    EXPECT_EQ(countAgain(), 1) << "it was opened, but hardly looked at";
    go(States::OPEN_PACKS);
    tap(LETTER);
    advance(2.3);
    for (int i = 0; i < 8; ++i) tap(CARD);
    advance(0.8);
    tap(DESK);
    EXPECT_EQ(owned(), after) << "it shows the same cards";
    go(States::START_SCREEN);
    EXPECT_EQ(countAgain(), 0);
}

TEST_F(OpenPacksTest, GivesTheCardsToWhoeverLeavesAtAnyMoment) {
    const std::size_t before = owned();
    tap(FREE_PACK);
    advance(0.5);
    go(States::START_SCREEN);
    EXPECT_EQ(owned(), before + 3);
    EXPECT_FALSE(get<UserPacksModel>().inProgress);
    EXPECT_TRUE(get<StateController>().reloadAllowed);
}

TEST_F(OpenPacksTest, TheKeysLeadBackOnlyWhenAllCardsWereSeen) {
    for (const int key : {platform::KeyCode::ESCAPE, platform::KeyCode::BACK}) {
        const auto press = [&] {
            stage.pressKey({.code = key});
            advance(0.5);
            return get<UserPacksModel>().inProgress;
        };
        press();
        EXPECT_EQ(state(), States::START_SCREEN);
        go(States::OPEN_PACKS);
        const wire::PackOpened contents{.status = "success",
                                        .packName = get<UserPacksModel>().getTimedFreePack()->name,
                                        .packId = UserPack::TIMED_FREE,
                                        .cards = {"archer", "squire", "lancer"}};
        get<FastEventBus>().send(PACK_OPENED_LATE, contents);
        EXPECT_TRUE(press()) << "the parcel is still on its way";
        advance(1.8);
        for (int card = 0; card < 3; ++card) {
            EXPECT_TRUE(press());
            tap(CARD);
        }
        advance(0.8);
        EXPECT_FALSE(press()) << "they lay the cards aside";
        EXPECT_EQ(state(), States::OPEN_PACKS);
    }
}

TEST_F(OpenPacksTest, KeepsNewPlayersUntilTheirFirstPackIsOpen) {
    constexpr platform::Point BACK{60, 40};
    go(States::START_SCREEN);
    get<NuxModel>().doingPacksTutorial = true;
    go(States::OPEN_PACKS);
    std::string log;
    const platform::Lifetime life;
    get<FastEventBus>().listen(MenuEvent::BACK, life, [&] { log += "back "; });
    get<FastEventBus>().listen(NuxEvent::SHOW_BACK_BUTTON, life, [&] { log += "show "; });
    tap(BACK);
    tap(FREE_PACK);
    tap(DESK);  // it can't wait
    advance(1.5);
    for (int i = 0; i < 3; ++i) tap(CARD);
    advance(0.8);
    tap(DESK);
    EXPECT_EQ(log, "show ");
    tap(BACK);
    EXPECT_EQ(log, "show back ");
    EXPECT_FALSE(get<NuxModel>().doingPacksTutorial);
}

TEST_F(OpenPacksTest, SaysOfTheFirstPackThatItCanBeOpened) {
    wire::OwnedPacks packs;
    packs.table["mini_pack_nux"] = {{.id = 1}};
    get<UserPacksModel>().load(packs);
    advance(1);
    const auto stage = get<platform::Display>().stage();
    EXPECT_TRUE(test::shows(*stage, "First Letter"));
    EXPECT_FALSE(test::shows(*stage, "Small Letter")) << "one after the other";
    EXPECT_TRUE(test::shows(*stage, "Open Now"));
}

TEST_F(OpenPacksTest, ShowsWhatWasInPacksThatSeemedToStayClosed) {
    const wire::PackOpened contents{.status = "success",
                                    .packName = get<UserPacksModel>().getTimedFreePack()->name,
                                    .packId = UserPack::TIMED_FREE,
                                    .cards = {"archer", "squire", "lancer"}};
    for (int i = 0; i < 2; ++i) get<FastEventBus>().send(PACK_OPENED_LATE, contents);
    for (int i = 0; i < 2; ++i) {
        advance(2.3);
        EXPECT_TRUE(get<UserPacksModel>().inProgress) << "one after the other";
        for (int card = 0; card < 3; ++card) tap(CARD);
        advance(0.8);
        tap(DESK);
    }
    EXPECT_FALSE(get<UserPacksModel>().inProgress);
}

TEST_F(OpenPacksTest, PutsThePackBackWhenThereIsNoServer) {
    server.stop();
    tap(FREE_PACK);
    EXPECT_TRUE(get<UserPacksModel>().inProgress);
    advance(25);
    EXPECT_FALSE(get<UserPacksModel>().inProgress);
    EXPECT_LE(get<UserStoreTrackingModel>().freePackTimeRemaining(), 0);
}

}  // namespace
}  // namespace quill
