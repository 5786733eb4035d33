#include <gtest/gtest.h>

#include "client/framework/app/AppPauseState.h"
#include "client/framework/app/TweenController.h"
#include "rules/state/actions/PlaybackStateModel.h"
#include "tests/support/Client.h"

namespace quill {
namespace {

struct Pausing : testing::Test {
    test::Client client;
    AppPauseState& pause = client.get<AppPauseState>();
    std::string log;

    Pausing() {
        pause.setup(&client.stage);
        client.start<TweenController>();
    }

    void permanent() { log += "p"; }
    void queued() { log += "q"; }
};

TEST_F(Pausing, WorkWaitsForTheNextActivation) {
    pause.permanentUnpauseCallback(client.life, this, &Pausing::permanent);
    pause.permanentUnpauseCallback(client.life, this, &Pausing::permanent);
    client.stage.setActive(false);
    EXPECT_TRUE(pause.paused());
    pause.uniqueUnpauseCallback(client.life, this, &Pausing::queued);
    pause.uniqueUnpauseCallback(client.life, this, &Pausing::queued);
    pause.unpauseCallback([this] { pause.unpauseCallback([this] { log += "later"; }); });
    client.stage.setActive(true);
    EXPECT_EQ(log, "pq");
    client.stage.setActive(false);
    client.stage.setActive(true);
    EXPECT_EQ(log, "pqplater");
}

TEST_F(Pausing, AnErrorKeepsNobodyElseWaiting) {
    client.stage.setActive(false);
    pause.unpauseCallback([] { throw std::runtime_error("lost"); });
    pause.uniqueUnpauseCallback(client.life, this, &Pausing::queued);
    EXPECT_THROW(client.stage.setActive(true), std::runtime_error);
    EXPECT_EQ(log, "q");
}

TEST_F(Pausing, TweensStandStillWhileTheApplicationDoes) {
    client.tweener.after(1, client.life, [this] { log += "!"; });
    client.stage.setActive(false);
    client.advance(5);
    EXPECT_EQ(log, "");
    client.stage.setActive(true);
    client.advance(1);
    EXPECT_EQ(log, "!");
}

TEST_F(Pausing, DesktopBuildsGoOn) {
    client.get<Config>().os = OS_PC;
    client.stage.setActive(false);
    EXPECT_FALSE(pause.paused());
}

}  // namespace
}  // namespace quill
