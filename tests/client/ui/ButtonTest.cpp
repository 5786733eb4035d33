/*
 * Touches a text button on a blank screen and checks which touches count as clicks and whom they
 * reach. The fixture builds a fresh screen and button for each test and counts the clicks. Tests
 * send pointer events near the middle of the stage, let time pass and compare the count.
 */
#include <gtest/gtest.h>

#include "client/ui/button/BitmapTextButton.h"
#include "tests/client/ui/Screen.h"

namespace quill {
namespace {

// Half of 1136 by 640, where the view has its origin; the button at -6, -6 covers it.
constexpr platform::Point MIDDLE{568, 320};

struct Buttons : testing::Test {
    test::Screen screen;
    int clicks = 0;
    // Its initializer uses the screen, so it must be declared after it.
    std::shared_ptr<BitmapTextButton> button =
        screen.view->addButton("sendMessageButton", "Go", -6, -6, [this] { ++clicks; });

    void tap() {
        screen.tap(MIDDLE);
        screen.client.advance(0.3);
    }
};

TEST_F(Buttons, ClickForShortTouchesThatStay) {
    const struct {
        const char* name;
        double seconds;
        double way;
        int clicks;
    } rows[] = {
        {"a tap", 0.1, 0, 1},
        {"a long press", 0.6, 0, 0},
        {"a finger that travels", 0.1, 40, 0},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        // One button serves all rows, so the count begins anew.
        clicks = 0;
        screen.press(MIDDLE);
        screen.client.advance(row.seconds);
        const auto* shown = button->children()[0].get();
        EXPECT_LT(shown->scaleX(), 1);  // it yields to the finger
        screen.moveTo({MIDDLE.x + row.way, MIDDLE.y});
        screen.release({MIDDLE.x + row.way, MIDDLE.y});
        screen.client.advance(0.3);
        // Exactly 1, so the button has to be back at full size within 0.3 seconds, clicked or not.
        EXPECT_EQ(shown->scaleX(), 1);
        EXPECT_EQ(clicks, row.clicks);
    }
}

TEST_F(Buttons, TakeTouchesExactlyWhenTheyCanBeUsed) {
    // This alone doesn't stop the tap, which takes the count from 0 to 1.
    button->setTouchable(false);
    tap();
    EXPECT_EQ(clicks, 1);
    button->startSpinner();
    // Enabling it doesn't end the wait: while the spinner turns, taps are still ignored.
    button->setEnabled(true);
    tap();
    EXPECT_EQ(clicks, 1);
    button->endSpinner();
    button->showAsDisabled();  // only looks so
    tap();
    EXPECT_EQ(clicks, 2);
    button->setEnabled(false);
    tap();
    EXPECT_EQ(clicks, 2);
}

TEST_F(Buttons, CallAllWhoListenedWhenTheTapCame) {
    int later = 0;
    // The first listener empties the list and the last disposes of the button, both during the
    // call. The one between must still be reached, so the button can't depend on its list staying
    // as it was.
    button->addClickCallback([this] { button->clearClickCallbacks(); });
    button->addClickCallback([&] { ++later; });
    button->addClickCallback([this] { screen.view->removeChild(*button, true); });
    tap();
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(later, 1);
}

TEST_F(Buttons, ShowLaterPartsAboveEarlierOnes) {
    const auto* all = button->addText("a", 0, 0)->parent();
    for (const char* text : {"b", "c"}) {
        EXPECT_EQ(button->addText(text, 0, 0), all->children().back());
    }
}

TEST_F(Buttons, AreAsLargeToTheTouchAsTheyAreTold) {
    button->setHitSize(platform::Point{100, 60});
    // Half the hit size is 50 by 30: 45 and 25 lie within it, 55 across lies outside.
    screen.tap({MIDDLE.x + 45, MIDDLE.y + 25});
    EXPECT_EQ(clicks, 1);
    screen.tap({MIDDLE.x + 55, MIDDLE.y});
    EXPECT_EQ(clicks, 1);
}

}  // namespace
}  // namespace quill
