#include <gtest/gtest.h>

#include "client/controller/DialogPopupController.h"
#include "client/controller/WindowController.h"
#include "client/controller/WindowEvent.h"
#include "tests/support/Client.h"

namespace quill {
namespace {

struct AlertDialogView : test::PlainView {};
struct ConfirmDialogView : test::PlainView {};

}  // namespace

INJECTABLE(AlertDialogView)
INJECTABLE(ConfirmDialogView)

namespace {

struct Asking : testing::Test {
    test::Client client;
    WindowController& windows = client.get<WindowController>();
    DialogPopupController& dialogs = client.get<DialogPopupController>();
    std::string log;

    Asking() {
        windows.add<AlertDialogView>();
        windows.add<ConfirmDialogView>();
        client.listen(WindowEvent::WAS_SHOWN,
                      [this](WindowChange& change) { log += "+" + change.c + " "; });
        client.listen(WindowEvent::WAS_HIDDEN,
                      [this](WindowChange& change) { log += "-" + change.c + " "; });
    }
};

TEST_F(Asking, AnAlertReplacesTheOpenOne) {
    dialogs.basic("one");
    log.clear();
    const auto second = dialogs.basicWithTitle("title", "two");
    EXPECT_EQ(log, "-AlertDialogView +AlertDialogView ");
    EXPECT_EQ(second->externalData()->text("text"), "two");
    EXPECT_EQ(windows.showWindow(Windows::ALERT_DIALOG), second);
}

// "A name needs at least 3 characters": who has pressed Enter presses it again, and types on.
TEST_F(Asking, EnterClosesAnAlertButNotTheOneThatItCalls) {
    int closed = 0;
    const auto press = [&](bool repeated) {
        client.stage.pressKey({.code = platform::KeyCode::RETURN, .repeated = repeated});
        return closed;
    };
    platform::Lifetime field;
    client.stage.listen(platform::StageEvent::KEY_DOWN, field, [&] {
        dialogs.basic("too short")->events().listen(WindowController::GO_BACK, client.life, [&] {
            ++closed;
        });
    });
    EXPECT_EQ(press(false), 0);
    field.renew();
    EXPECT_EQ(press(true), 0);
    EXPECT_EQ(press(false), 1);
    dialogs.confirm("Sell?");
    EXPECT_EQ(press(false), 1);
}

TEST_F(Asking, AnotherQuestionWaitsWithItsOwnDataAndListeners) {
    const auto first = dialogs.confirm("Sell?");
    EXPECT_EQ(dialogs.confirm("Sell?"), first);
    const auto second = dialogs.confirm("Buy?");
    ASSERT_NE(second, first);
    EXPECT_EQ(dialogs.confirm("Buy?"), second);
    EXPECT_EQ(second->parent(), nullptr);
    dialogs.basic("The shop closes soon.");
    windows.hideAllWithExceptions({Windows::CONFIRM_DIALOG});
    windows.hideWindow(Windows::CONFIRM_DIALOG);
    EXPECT_EQ(windows.showWindow(Windows::CONFIRM_DIALOG), second);
    EXPECT_EQ(second->externalData()->text("text"), "Buy?");
}

TEST_F(Asking, NothingComesAfterTheLastWord) {
    dialogs.last("Please restart.");
    dialogs.basic("You have mail.");
    dialogs.confirm("Sell?");
    dialogs.hideDialogs();
    windows.hideAll();
    ASSERT_TRUE(windows.isShown(Windows::ALERT_DIALOG));
    EXPECT_FALSE(windows.isShown(Windows::CONFIRM_DIALOG));
    const auto alert = windows.showWindow(Windows::ALERT_DIALOG);
    EXPECT_EQ(alert->externalData()->text("text"), "Please restart.");
}

TEST_F(Asking, QuestionsThatWaitDontOutliveAClosingOfAll) {
    dialogs.confirm("Sell?");
    dialogs.confirm("Buy?");
    windows.hideAll();
    EXPECT_FALSE(windows.isShown(Windows::CONFIRM_DIALOG));
    dialogs.confirm("Sell?");
    dialogs.confirm("Buy?");
    dialogs.hideDialogs();
    EXPECT_FALSE(windows.isShown(Windows::CONFIRM_DIALOG));
}

}  // namespace
}  // namespace quill
