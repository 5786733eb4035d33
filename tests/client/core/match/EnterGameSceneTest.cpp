/*
 * Checks that the scene leading into a match ends when the loading of the game screen is
 * cancelled. One screen that loads at once and one that does not are mapped to the states; the
 * scene is started, given time, and then cut short through the StateController.
 */
#include <gtest/gtest.h>

#include "client/controller/MenuEvent.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/StateMap.h"
#include "client/controller/States.h"
#include "client/core/match/EnterGameScene.h"
#include "tests/support/Client.h"

namespace quill {
namespace {

struct AnyScreen : test::PlainView {
    void postConstruct() { load(); }
};
// Does not call load(), unlike AnyScreen, so the switch to the GAME state stays pending.
struct EndlessScreen : test::PlainView {};

}  // namespace

INJECTABLE(AnyScreen)
INJECTABLE(EndlessScreen)

namespace {

// Whoever waits for the screen has locked all others.
TEST(EnterGameScene, EndsWhenTheLoadOfTheScreenIsGivenUp) {
    test::Client client;
    client.get<StateMap>().add<AnyScreen>(States::SPLASH_SCREEN);
    client.get<StateMap>().add<AnyScreen>(States::START_SCREEN);
    client.get<StateMap>().add<EndlessScreen>(States::GAME);
    const auto go = [&](const char* state) { client.send(StateEvent::SWITCH_STATE, {state}); };
    client.listen(MenuEvent::CRITICAL_FAILURE_REBOOT, [&] { go(States::SPLASH_SCREEN); });
    go(States::START_SCREEN);
    bool isOver = false;
    // The callback runs however the chain ends, with or without an exception, so isOver tells only
    // that nobody is waiting any more.
    ChainRun::start(client.get<EnterGameScene>().show(MatchDataSet::read({{"_id", "m"}}, {})),
                    client.life, client.tweener, [&](std::exception_ptr) { isOver = true; });
    client.advance(1);
    EXPECT_FALSE(isOver);
    client.get<StateController>().cancel();
    client.advance(1);
    EXPECT_TRUE(isOver);
    // The reboot listener holds the only switch to this state here, so arriving in it shows that
    // the failure was announced.
    EXPECT_EQ(client.get<StateController>().state(), States::SPLASH_SCREEN);
}

}  // namespace
}  // namespace quill
