#include <gtest/gtest.h>

#include "base/LoggedError.h"
#include "client/controller/ScreenLockTracker.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/controller/WindowEvent.h"
#include "client/core/session/SplashConnection.h"
#include "client/framework/identity/Auth.h"
#include "platform/display/Container.h"
#include "rules/play/tutorial/NuxModel.h"
#include "rules/state/actions/PlaybackStateModel.h"
#include "tests/client/startup/PlainScreen.h"

namespace quill {
namespace {

struct Startup : testing::Test {
    platform::MemoryNetwork network;
    test::WholeClient client{network};

    Startup() { test::PlainScreen::addTo(client); }

    bool isCovered() { return client.display.overlay()->count() > 0; }
};

TEST_F(Startup, TheSplashStaysForItsTimeAndFades) {
    client.advance(1.75);
    EXPECT_EQ(client.state(), States::SPLASH_SCREEN);
    const auto splash = client.display.overlay()->children().front();
    EXPECT_EQ(splash->alpha(), 1);
    client.advance(0.1);
    EXPECT_LT(splash->alpha(), 1);
    client.show(States::START_SCREEN);
    EXPECT_FALSE(isCovered());
}

TEST_F(Startup, ClientsOfOneProcessDontKnowOfEachOther) {
    test::WholeClient other(network);
    client.advance(3);
    other.advance(3);
    other.get<ViewController>().getScreenLockObject()->lock();
    other.stage.setActive(false);
    client.show(States::MY_CARDS);
    EXPECT_EQ(client.state(), States::MY_CARDS);
    EXPECT_EQ(other.state(), States::SPLASH_SCREEN);
    EXPECT_FALSE(client.get<ViewController>().isLocked());
}

// A load goes on where it was, whatever happens to the window or to the GPU meanwhile.
TEST_F(Startup, ALoadOutlastsTheBackground) {
    client.advance(3);
    client.go(States::MY_CARDS);
    client.stage.setActive(false);
    client.advance(20);
    client.stage.setActive(true);
    client.advance(1);
    EXPECT_EQ(client.state(), States::MY_CARDS);
    EXPECT_FALSE(client.get<ViewController>().isLocked());
}

TEST_F(Startup, ALoadOutlastsTheLossOfAllPictures) {
    client.advance(3);
    client.go(States::MY_CARDS);
    client.display.loseContext();
    client.advance(0.9);
    EXPECT_TRUE(isCovered());
    EXPECT_EQ(client.state(), States::SPLASH_SCREEN);
    client.display.loseContext();  // once more, just before the shroud goes
    client.advance(0.5);
    EXPECT_EQ(client.display.overlay()->children().front()->alpha(), 1);
    client.advance(2);
    EXPECT_FALSE(isCovered());
    EXPECT_EQ(client.state(), States::MY_CARDS);
}

TEST_F(Startup, NewPicturesDontWakeASleepingGame) {
    client.advance(3);
    client.stage.setActive(false);
    bool called = false;
    client.tweener.after(1, client.life, [&] { called = true; });
    client.display.loseContext();
    client.advance(5);
    EXPECT_FALSE(isCovered());
    EXPECT_FALSE(called);
    client.stage.setActive(true);
    client.advance(1.1);
    EXPECT_TRUE(called);
}

TEST_F(Startup, OneTraceOfTheLessonsTellsThatAPlayerIsntNew) {
    client.get<Auth>().saveId("7");
    const auto isNew = [this] {
        client.show(States::MY_CARDS);
        client.show(States::SPLASH_SCREEN);
        return client.get<ViewController>().findView<SplashConnection>()->startNux();
    };
    EXPECT_TRUE(isNew()) << "the title alone has made the account";
    client.get<NuxModel>().complete(NuxModel::LESSONS_BEGUN);
    EXPECT_FALSE(isNew()) << "the disk may have spoiled the other traces";
}

TEST_F(Startup, PlayersLearnOfAFatalErrorAlsoWithoutAServer) {
    client.advance(3);
    client.send(FATAL_ERROR, {"The board has a hole."});
    client.advance(60);
    auto& windows = client.get<WindowController>();
    ASSERT_TRUE(windows.isShown(Windows::ALERT_DIALOG));
    const auto alert = windows.showWindow(Windows::ALERT_DIALOG);
    EXPECT_EQ(alert->externalData()->text("text"),
              "Something has torn this page. Please start the game again!");
    EXPECT_TRUE(client.get<ViewController>().isLocked());
}

}  // namespace
}  // namespace quill
