#include <gtest/gtest.h>

#include "client/framework/input/DoubleClicks.h"
#include "client/framework/input/TapEvents.h"
#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "platform/display/Touch.h"
#include "tests/support/Client.h"

namespace quill {
namespace {

struct DoubleClicking : testing::Test {
    test::Client client;
    DoubleClicks& clicks = client.get<DoubleClicks>();
    std::string touched;
    std::shared_ptr<platform::Container> room = addGroup();
    std::shared_ptr<platform::Container> window = addGroup();

    DoubleClicking() {
        client.display.resize(1136, 640);
        add(*room, "list");
    }

    std::shared_ptr<platform::Container> addGroup() {
        const auto group = std::make_shared<platform::Container>();
        client.display.stage()->addChild(group);
        return group;
    }
    std::shared_ptr<platform::Quad> add(platform::Container& group, const char* name) {
        const auto part = std::make_shared<platform::Quad>(100, 100, 0);
        part->events().listen(TAP, client.life, [] {});
        part->events().listen(platform::TOUCH, client.life,
                              [this, name](const platform::TouchEvent& event) {
                                  const auto phase = event.touches[0].phase;
                                  if (phase == platform::TouchPhase::BEGAN) touched += name;
                              });
        group.addChild(part);
        return part;
    }
    std::string click(double x = 10) {
        touched.clear();
        client.stage.send(platform::StageEvent::POINTER_DOWN, {x, 10, true});
        client.advance(0.05);
        client.stage.send(platform::StageEvent::POINTER_UP, {x, 10, false});
        return touched;
    }
    /// The second half, after so many seconds.
    std::string clickAgain(double pause = 0.3, double x = 10) {
        client.advance(pause);
        return click(x);
    }
};

TEST_F(DoubleClicking, TouchNothingThatHasComeUpSince) {
    for (const double pause : {0.05, 0.5, 0.6}) {
        SCOPED_TRACE(pause);
        EXPECT_EQ(click(), "list");
        const auto question = add(*window, "yes");
        EXPECT_EQ(clickAgain(pause), pause < 0.55 ? "" : "yes");
        question->removeFromParent();
        client.advance(1);
    }
}

TEST_F(DoubleClicking, MayMeanTheNextOneOfAPile) {
    const auto card = add(*window, "card");
    EXPECT_EQ(click(), "card");
    card->removeFromParent();
    add(*window, "next");
    EXPECT_EQ(clickAgain(), "next");
}

TEST_F(DoubleClicking, MeanNothingBeneathAWindowOrAButtonThatHasGone) {
    add(*window, "cancel");
    EXPECT_EQ(click(), "cancel");
    window->setVisible(false);
    EXPECT_EQ(clickAgain(), "");
    client.advance(1);
    window->setVisible(true);
    window->children()[0]->setAlpha(0.4);
    EXPECT_EQ(click(), "cancel");
    window->removeFromParent();
    EXPECT_EQ(clickAgain(), "");
}

// What was open lay in the way of what they want, and they have seen that all the time.
TEST_F(DoubleClicking, MayMeanWhatLiesBeneathAShade) {
    add(*window, "shade")->setAlpha(0.4);
    for (const double pause : {0.3, 0.4}) {
        window->setVisible(true);
        EXPECT_EQ(click(), "shade");
        window->setVisible(false);
        EXPECT_EQ(clickAgain(pause), pause < 0.35 ? "" : "list")
            << "once they see that it has gone";
        client.advance(1);
    }
}

TEST_F(DoubleClicking, AreNoneWhenTheFirstOneHasMissed) {
    add(*window, "button")->setX(15);
    EXPECT_EQ(click(), "list");
    EXPECT_EQ(clickAgain(0.1, 20), "button");
    client.advance(1);
    room->setTouchable(false);  // as a locked screen is
    EXPECT_EQ(click(), "");
    room->setTouchable(true);
    EXPECT_EQ(clickAgain(0.1), "list");
}

TEST_F(DoubleClicking, AreTwoClicksOfASeries) {
    std::string halves;
    for (int i = 0; i < 5; ++i) {
        clickAgain(0.4);
        halves += clicks.isSecondHalf() ? '2' : '1';
    }
    EXPECT_EQ(halves, "12121") << "a choice can be taken back by clicking on";
    for (int i = 0; i < 2; ++i) clickAgain(0.1);
    EXPECT_TRUE(clicks.isSecondHalf()) << "a hasty third one means the same";
}

// A screen takes its time to load, and many people theirs to click twice.
TEST_F(DoubleClicking, MeanNoScreenThatHasOnlyJustAppeared) {
    const struct {
        double pause;
        double x;
        const char* touched;
    } rows[] = {{0.45, 10, ""}, {0.55, 10, "new"}, {0.1, 60, "new"}};
    for (const auto& row : rows) {
        SCOPED_TRACE(testing::Message() << row.pause << " s, at " << row.x);
        click();
        client.advance(2);
        const auto screen = add(*window, "new");
        clicks.changeScreen();
        EXPECT_EQ(clickAgain(row.pause, row.x), row.touched);
        screen->removeFromParent();
        client.advance(1);
    }
}

}  // namespace
}  // namespace quill
