/*
 * Asks questions and shows alerts on a blank screen and checks which results they tell, and in
 * what order. The fixture listens to four results of a popup and adds a sign for each to one
 * string. Tests then tap or press the key, wait half a second and compare the whole string, so a
 * missing, doubled or misplaced result is noticed.
 */
#include <gtest/gtest.h>

#include "client/controller/DialogPopupController.h"
#include "tests/client/ui/Screen.h"

namespace quill {
namespace {

struct Popups : testing::Test {
    test::Screen screen;
    DialogPopupController& dialogs = screen.client.get<DialogPopupController>();
    std::string results;

    // Call it right after the popup is asked for: it listens first and then gives the popup half a
    // second to come in, so that taps meet it in its place.
    void follow(const std::shared_ptr<View>& popup) {
        const struct {
            const platform::Event<DataMapPtr>& event;
            char sign;
        } rows[] = {{WindowResult::CONFIRMED, '+'},
                    {WindowResult::CANCELLED_WITH_BUTTON, '-'},
                    {WindowResult::CLOSED, 'x'},
                    {WindowResult::CANCELLED, 'o'}};
        for (const auto& row : rows) {
            popup->events().listen(row.event, screen.client.life,
                                   [this, sign = row.sign] { results += sign; });
        }
        screen.client.advance(0.5);
    }
};

constexpr platform::Point BESIDE{30, 30};
// The pictures of tests are 16 pixels wide.
constexpr platform::Point CANCEL{406, 379};
constexpr platform::Point CONFIRM{586, 379};

TEST_F(Popups, TellHowTheyWereClosed) {
    // A confirmation tells nothing but itself. The button for cancelling tells three results in
    // this order: cancelled with the button, closed, cancelled. A tap beside leaves out the first
    // of them.
    const struct {
        const char* name;
        bool closesBeside;
        platform::Point tap;
        const char* results;
    } rows[] = {
        {"confirmed", false, CONFIRM, "+"},
        {"cancelled", false, CANCEL, "-xo"},
        {"a tap beside does nothing", false, BESIDE, ""},
        {"a tap beside closes", true, BESIDE, "xo"},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        results.clear();
        const auto data = std::make_shared<DataMap>();
        data->set("closeOnTapShroud", row.closesBeside);
        follow(dialogs.confirm("Sure?", "", "", data));
        screen.tap(row.tap);
        screen.tap(row.tap);  // a second one during the way out changes nothing
        screen.client.advance(0.5);
        EXPECT_EQ(results, row.results);
        // In the row where a tap does nothing the question is still open, and would cover the next
        // one.
        dialogs.hideDialogs();
    }
}

TEST_F(Popups, AQuestionOnItsWayOutCanBeAskedAnew) {
    const auto ask = [this] {
        const auto data = std::make_shared<DataMap>();
        data->set("closeOnTapShroud", true);
        return dialogs.confirm("Sure?", "", "", data);
    };
    for (const platform::Point place : {CONFIRM, CANCEL, BESIDE}) {
        const auto first = ask();
        std::shared_ptr<View> second;
        for (const auto& answer : {WindowResult::CONFIRMED, WindowResult::CANCELLED_WITH_BUTTON}) {
            // The same question is asked from within the answer, when the first popup is just
            // about to leave.
            first->events().listen(answer, screen.client.life, [&] { second = ask(); });
        }
        screen.client.advance(0.5);
        screen.tap(place);
        // A tap beside tells neither of the two answers, so the test asks by itself, before any
        // time has passed.
        if (place == BESIDE) second = ask();
        screen.client.advance(0.5);
        ASSERT_NE(second, nullptr);
        EXPECT_NE(second, first);
        // Half a second later the first popup's way out must not have taken the second with it.
        EXPECT_TRUE(second->isOnStage());
        dialogs.hideDialogs();
    }
}

TEST_F(Popups, YieldToTheKeyThatLeadsBack) {
    const auto press = [this] {
        screen.client.stage.pressKey({.code = platform::KeyCode::ESCAPE});
        screen.client.advance(0.5);
    };
    // With no data at all the key counts as the button for cancelling; with MAY_WAIT it closes the
    // question without that button's sign.
    follow(dialogs.confirm("Sure?"));
    press();
    EXPECT_EQ(results, "-xo") << "as its button does";
    results.clear();
    follow(dialogs.confirm("Now?", "", "", DataMap::with(DialogPopupController::MAY_WAIT, true)));
    press();
    EXPECT_EQ(results, "xo") << "which may be pressed later";
    results.clear();
    follow(dialogs.basic("A goose!"));
    press();
    EXPECT_EQ(results, "xo");
}

TEST_F(Popups, AlertsCloseAtAnyTap) {
    // One point in the corner and one in the middle of the stage, and the results are the same.
    for (const platform::Point place : {BESIDE, platform::Point{568, 320}}) {
        results.clear();
        follow(dialogs.basicWithTitle("A goose!", "It honks."));
        screen.tap(place);
        screen.client.advance(0.5);
        EXPECT_EQ(results, "xo");
    }
}

}  // namespace
}  // namespace quill
