#include <gtest/gtest.h>

#include "client/controller/MenuEvent.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/packs/UserPacksModel.h"
#include "client/core/store/UserStoreTrackingModel.h"
#include "client/startup/InitialStartup.h"
#include "client/startup/StartupGame.h"
#include "client/views/cards/CardSprite.h"
#include "client/views/packs/OpenPacksScreen.h"
#include "platform/app/NativeStage.h"
#include "platform/app/Runtime.h"
#include "platform/data/Random.h"
#include "platform/display/Display.h"
#include "platform/files/DiskFiles.h"
#include "platform/files/MemoryFiles.h"
#include "platform/net/MemoryNetwork.h"
#include "platform/sound/SoundDevice.h"
#include "tests/support/LocalServer.h"
#include "tests/support/Rules.h"

namespace quill {
namespace {

constexpr platform::Point FREE_PACK{137, 200};
constexpr platform::Point CARD{706, 300};
constexpr platform::Point DESK{300, 620};

/// A player with the game's own pictures, beside the game's own server.
class OpenPacksTest : public testing::Test {
protected:
    OpenPacksTest() {
        server.ports = {.api = 1, .game = 2, .meta = 3, .chat = 4, .content = 5};
        server.packVersion("v2", platform::writeJson(test::gameContent()));
        server.start();
        startup.execute();
        for (int i = 0; i < 30 && states().state() != States::START_SCREEN; ++i) advance(1);
        go(States::OPEN_PACKS);
    }

    template <class Class>
    Class& get() {
        return startup.game()->get<Class>();
    }
    StateController& states() { return get<StateController>(); }
    void go(const char* state) {
        get<FastEventBus>().send(StateEvent::SWITCH_STATE, {state});
        advance(2);
        ASSERT_EQ(states().state(), state);
    }
    void advance(double seconds) {
        constexpr double FRAME = 1.0 / 60;
        for (const double end = clock.seconds() + seconds - 1e-3; clock.seconds() < end;) {
            network.poll();
            tweener.advance(FRAME);
            display.frame(FRAME);
        }
    }
    void tap(platform::Point place) {
        stage.send(platform::StageEvent::POINTER_DOWN, {place.x, place.y, true});
        advance(0.05);
        stage.send(platform::StageEvent::POINTER_UP, {place.x, place.y, false});
        advance(0.05);
    }
    std::size_t owned() {
        std::size_t count = 0;
        for (const UserCard& card : get<UserCardsModel>().all()) count += card.quantity;
        return count;
    }

    platform::MemoryNetwork network;
    platform::Clock clock{1'700'000'000'000};
    platform::Tweener tweener{clock};
    platform::Random random{1};
    platform::MemoryStage stage;
    platform::MemoryRuntime runtime;
    std::unique_ptr<platform::SoundDevice> sound = platform::makeSilentSoundDevice();
    platform::DiskFiles packaged{test::contentFolder().parent_path() / "build/content"};
    platform::MemoryFiles storage;
    platform::MemoryFiles cache;
    platform::Display display{stage, {.gpu = false}};
    test::LocalServer server{network, clock, tweener};
    InitialStartup startup{{stage, runtime, display, clock, tweener, network, *sound, random,
                            packaged, storage, cache, [](std::string_view) {}},
                           {.servers = {.host = "127.0.0.1",
                                        .apiPort = 1,
                                        .gamePort = 2,
                                        .metaPort = 3,
                                        .chatPort = 4,
                                        .contentPort = 5}}};
};

TEST_F(OpenPacksTest, LeadsThroughThePackAndBackToTheShelf) {
    const std::size_t before = owned();
    tap(FREE_PACK);
    advance(1);
    EXPECT_EQ(owned(), before) << "the parcel is still on its way";
    advance(1.3);
    EXPECT_EQ(owned(), before + 3);
    for (int i = 0; i < 3; ++i) tap(CARD);
    tap(DESK);
    EXPECT_TRUE(get<UserPacksModel>().inProgress) << "the cards aren't all in sight yet";
    advance(0.8);
    tap(DESK);
    EXPECT_FALSE(get<UserPacksModel>().inProgress);
    EXPECT_GT(get<UserStoreTrackingModel>().freePackTimeRemaining(), 0);
    tap(FREE_PACK);
    EXPECT_FALSE(get<UserPacksModel>().inProgress) << "the next one isn't there yet";
    EXPECT_TRUE(states().reloadAllowed);
}

TEST_F(OpenPacksTest, GivesTheCardsToWhoeverLeavesAtAnyMoment) {
    const std::size_t before = owned();
    tap(FREE_PACK);
    advance(0.5);
    get<FastEventBus>().send(MenuEvent::BACK);
    advance(2);
    EXPECT_EQ(states().state(), States::START_SCREEN);
    EXPECT_EQ(owned(), before + 3);
    EXPECT_FALSE(get<UserPacksModel>().inProgress);
    EXPECT_TRUE(states().reloadAllowed);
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
