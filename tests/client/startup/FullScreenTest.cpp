#include <gtest/gtest.h>

#include "client/controller/DialogPopupController.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/controller/WindowEvent.h"
#include "client/core/settings/UpdateFullScreenMode.h"
#include "client/core/settings/UserSettings.h"
#include "client/core/settings/WindowMemory.h"
#include "tests/client/startup/PlainScreen.h"

namespace quill {
namespace {

struct FullScreen : testing::Test {
    platform::MemoryNetwork network;
    test::WholeClient client{network, {.os = "pc"}};
    int displayed = 0;

    FullScreen() {
        test::PlainScreen::addTo(client);
        client.advance(3);
        client.get<FastEventBus>().listen(StateEvent::DISPLAYED, client.life,
                                          [this] { ++displayed; });
    }
    // As the options window does it.
    void fillTheScreen() {
        client.get<UserSettings>().setFullScreenMode(true);
        client.get<UpdateFullScreenMode>().updateFullScreen();
    }
};

TEST_F(FullScreen, AChangeDrawsTheScreenAnew) {
    client.get<DialogPopupController>().confirm("Go on?");
    fillTheScreen();
    client.advance(1);
    EXPECT_TRUE(client.stage.isFullScreen());
    EXPECT_EQ(displayed, 1);
    EXPECT_FALSE(client.get<WindowController>().isShown(Windows::CONFIRM_DIALOG));
    // The player's own way out counts as well, and a load that runs is waited for.
    client.stage.setFullScreen(false);
    client.tweener.advance(0.00995);
    client.go(States::MY_CARDS);
    client.advance(1);
    EXPECT_EQ(displayed, 3);
    EXPECT_EQ(client.state(), States::MY_CARDS);
}

TEST_F(FullScreen, AMatchStaysOnTheScreen) {
    client.show(States::GAME);
    fillTheScreen();
    client.advance(0.015);
    EXPECT_TRUE(client.get<ViewController>().isLocked());
    client.advance(1);
    EXPECT_FALSE(client.get<ViewController>().isLocked());
    EXPECT_EQ(displayed, 1);
}

TEST_F(FullScreen, EscapeClosesWhatIsOpenFirst) {
    fillTheScreen();
    client.advance(1);
    client.show(States::MY_CARDS);
    client.get<DialogPopupController>().confirm("Go on?");
    client.advance(1);
    const auto press = [&](bool repeated) {
        client.stage.pressKey({.code = platform::KeyCode::ESCAPE, .repeated = repeated});
        client.advance(1);
    };
    press(false);
    EXPECT_FALSE(client.get<WindowController>().isShown(Windows::CONFIRM_DIALOG));
    EXPECT_EQ(client.state(), States::MY_CARDS);
    press(true);
    EXPECT_EQ(client.state(), States::MY_CARDS) << "the key is only held";
    press(false);
    EXPECT_EQ(client.state(), States::SPLASH_SCREEN);
    EXPECT_TRUE(client.stage.isFullScreen());
    press(false);
    EXPECT_FALSE(client.stage.isFullScreen());
}

TEST_F(FullScreen, EscapeEndsItUnlessTheScreenMustStay) {
    fillTheScreen();
    client.advance(1);
    client.get<StateController>().reloadAllowed = false;
    client.stage.pressKey({.code = platform::KeyCode::ESCAPE});
    EXPECT_TRUE(client.stage.isFullScreen());
    client.get<StateController>().reloadAllowed = true;
    client.stage.pressKey({.code = platform::KeyCode::ESCAPE});
    EXPECT_FALSE(client.stage.isFullScreen());
    EXPECT_FALSE(client.get<UserSettings>().fullScreen());
}

TEST_F(FullScreen, TheWindowOpensAsItWasLeft) {
    client.stage.resizeWindow(1500, 900);
    client.advance(2);
    fillTheScreen();
    client.advance(2);
    const auto reopen = [&](test::WholeClient& next) {
        next.storage = client.storage;
        next.get<WindowMemory>().restore();
        return next.stage.width();
    };
    test::WholeClient next{network, {.os = "pc"}};
    EXPECT_EQ(reopen(next), 1500);
}

}  // namespace
}  // namespace quill
