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

// As all screens do when they are locked.
TEST_F(Tapping, NothingIsTappedInsideOfWhatTakesNoTouchesMeanwhile) {
    client.stage.send(platform::StageEvent::POINTER_DOWN, {10, 10, true});
    panel->setTouchable(false);
    client.stage.send(platform::StageEvent::POINTER_UP, {10, 10, false});
    EXPECT_EQ(log, "");
}

}  // namespace
}  // namespace quill
