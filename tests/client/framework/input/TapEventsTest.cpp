#include <gtest/gtest.h>

#include "client/controller/ViewController.h"
#include "client/framework/input/TapEvents.h"
#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "tests/support/Client.h"

namespace quill {
namespace {

struct Tapping : testing::Test {
    test::Client client;
    std::shared_ptr<platform::Container> panel = std::make_shared<platform::Container>();
    std::shared_ptr<platform::Quad> button = std::make_shared<platform::Quad>(100, 100, 0);
    std::string log;

    Tapping() {
        panel->addChild(button);
        client.display.resize(1136, 640);
        client.display.stage()->addChild(panel);
        client.get<TapEvents>().init();
        listen(*panel, "panel ");
        listen(*button, "button ");
    }

    void listen(platform::DisplayObject& object, const char* name) {
        object.events().listen(TAP, client.life, [this, name] { log += name; });
    }
    void touch(double seconds, double way) {
        using namespace platform::StageEvent;
        client.stage.send(POINTER_DOWN, {10, 10, true});
        client.advance(seconds);
        if (way != 0) {
            client.stage.send(POINTER_MOVED, {10 + way, 10, true});
            client.stage.send(POINTER_MOVED, {10, 10, true});
        }
        client.stage.send(POINTER_UP, {10, 10, false});
    }
};

TEST_F(Tapping, OnlyShortTouchesThatStayTap) {
    const struct {
        double seconds;
        double way;
        const char* tapped;
    } rows[] = {
        {0.5, 0, "button panel "},
        {0.501, 0, ""},
        {0.1, 29, "button panel "},
        {0.1, 30, ""},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(testing::Message() << row.seconds << " s, " << row.way << " points");
        log.clear();
        touch(row.seconds, row.way);
        EXPECT_EQ(log, row.tapped);
    }
}

// Who double clicks "Back" wants to go back, and not to press what comes to lie there.
TEST_F(Tapping, ADoubleClickIsMeantForOneThing) {
    const auto clickTwice = [&](double between, bool isOther) {
        client.advance(1);
        log.clear();
        touch(0.05, 0);
        if (isOther) client.get<TapEvents>().changePlace();
        client.advance(between);
        touch(0.05, 0);
        return log;
    };
    EXPECT_EQ(clickTwice(0.2, false), "button panel button panel ");
    EXPECT_EQ(clickTwice(0.2, true), "button panel ");
    EXPECT_EQ(clickTwice(0.5, true), "button panel button panel ");
}

// A screen takes its time to load, and many people theirs to click twice.
TEST_F(Tapping, NobodyMeansWhatHasOnlyJustAppeared) {
    const struct {
        double seconds;
        double place;
        const char* tapped;
    } rows[] = {{0.45, 10, ""}, {0.55, 10, "button panel "}, {0.1, 60, "button panel "}};
    for (const auto& row : rows) {
        SCOPED_TRACE(testing::Message() << row.seconds << " s, at " << row.place);
        client.advance(1);
        touch(0.05, 0);
        client.advance(0.4);
        client.get<TapEvents>().changeScreen();
        client.advance(row.seconds);
        log.clear();
        client.stage.send(platform::StageEvent::POINTER_DOWN, {row.place, 10, true});
        client.stage.send(platform::StageEvent::POINTER_UP, {row.place, 10, false});
        EXPECT_EQ(log, row.tapped);
    }
}

// As all screens do when they are locked.
TEST_F(Tapping, NothingIsTappedInsideOfWhatTakesNoTouchesMeanwhile) {
    client.stage.send(platform::StageEvent::POINTER_DOWN, {10, 10, true});
    panel->setTouchable(false);
    client.stage.send(platform::StageEvent::POINTER_UP, {10, 10, false});
    EXPECT_EQ(log, "");
}

}  // namespace
}  // namespace quill
