#include <gmock/gmock.h>

#include "platform/app/NativeStage.h"
#include "platform/display/Container.h"
#include "platform/display/Display.h"
#include "platform/display/Image.h"
#include "platform/display/Touch.h"

namespace platform {

using testing::ElementsAre;

struct Touches : testing::Test {
    MemoryStage native{100, 100};
    std::unique_ptr<Display> display;
    std::vector<std::string> told;

    // A group with the quads "left" (0 to 40) and "right" (60 to 100).
    std::shared_ptr<Container> group = std::make_shared<Container>();
    std::shared_ptr<Quad> left = std::make_shared<Quad>(40, 100, 0);
    std::shared_ptr<Quad> right = std::make_shared<Quad>(40, 100, 0);

    void start(bool mouse) {
        display = std::make_unique<Display>(native, DisplayOptions{.gpu = false, .mouse = mouse});
        right->setX(60);
        group->addChild(left);
        group->addChild(right);
        display->stage()->addChild(group);
        listen(display->stage(), "stage");
        listen(group, "group");
        listen(left, "left");
        listen(right, "right");
    }

    void listen(const std::shared_ptr<DisplayObject>& object, const std::string& name) {
        const auto* const address = object.get();
        object->events().listen(
            TOUCH, object->life(), [this, name, address](const TouchEvent& event) {
                constexpr const char* PHASES[] = {"began", "moved", "stationary", "ended", "hover"};
                const Touch* touch = event.on(*address);
                told.push_back(name + " " + (touch ? PHASES[int(touch->phase)] : "none"));
            });
    }

    void move(double x, bool pressed = false) {
        native.send(StageEvent::POINTER_MOVED, {x, 50, pressed});
    }
    void press(double x) { native.send(StageEvent::POINTER_DOWN, {x, 50, true}); }
    void release(double x) { native.send(StageEvent::POINTER_UP, {x, 50, false}); }
    std::vector<std::string> heard() { return std::exchange(told, {}); }
};

TEST_F(Touches, BelongToWhatLayUnderThemWhenTheyBegan) {
    start(false);
    move(10);
    EXPECT_THAT(heard(), ElementsAre());  // a finger doesn't hover
    press(10);
    move(70, true);
    release(70);
    move(70);
    EXPECT_THAT(heard(),
                ElementsAre("left began", "group began", "stage began", "left moved", "group moved",
                            "stage moved", "left ended", "group ended", "stage ended"));
    press(50);
    EXPECT_THAT(heard(), ElementsAre("stage began"));
}

TEST_F(Touches, OfAMouseTellWhatItLeavesFirst) {
    start(true);
    move(10);
    move(11);
    EXPECT_THAT(heard(), ElementsAre("left hover", "group hover", "stage hover", "left hover",
                                     "group hover", "stage hover"));
    move(70);
    EXPECT_THAT(heard(), ElementsAre("left none", "right hover", "group hover", "stage hover"));
    move(50);
    EXPECT_THAT(heard(), ElementsAre("right none", "group none", "stage hover"));

    // Something comes under the resting mouse.
    left->setX(20);
    display->frame(0.1);
    EXPECT_THAT(heard(), ElementsAre("left hover", "group hover", "stage hover"));
}

TEST_F(Touches, EndForAllWhoHeardThemBegin) {
    start(false);
    press(10);
    heard();
    left->removeFromParent();
    release(10);
    EXPECT_THAT(heard(), ElementsAre("left ended", "group none", "stage none"));

    press(70);
    heard();
    display->stop();
    EXPECT_THAT(heard(), ElementsAre("right none", "group none", "stage none"));
    release(70);
    press(70);
    EXPECT_THAT(heard(), ElementsAre());
    display->resume();
    press(70);
    EXPECT_THAT(heard(), ElementsAre("right began", "group began", "stage began"));
}

TEST_F(Touches, ComeAfterTheWindowsOwnEvents) {
    start(false);
    native.listen(StageEvent::POINTER_DOWN, left->life(), [&] { told.push_back("window"); });
    press(10);
    EXPECT_EQ(heard().front(), "window");
}

TEST_F(Touches, HitTheTopmostThatCanBeTouched) {
    start(false);
    const auto top = std::make_shared<Container>();
    const auto cover = std::make_shared<Quad>(100, 100, 0);
    top->addChild(cover);
    display->stage()->addChild(top);
    const struct {
        const char* name;
        std::function<void()> change;
        DisplayObject* hit;
    } rows[] = {
        {"covered", [] {}, cover.get()},
        {"covered by something transparent", [&] { cover->setAlpha(0); }, cover.get()},
        {"untouchable parent", [&] { top->setTouchable(false); }, left.get()},
        {"touchable again", [&] { top->setTouchable(true); }, cover.get()},
        {"invisible", [&] { cover->setVisible(false); }, left.get()},
        {"visible again", [&] { cover->setVisible(true); }, cover.get()},
        {"outside the clip",
         [&] {
             top->setClip(Rectangle{20, 0, 80, 100});
         },
         left.get()},
        {"flat",
         [&] {
             top->setClip({});
             top->setScaleX(0);
         },
         left.get()},
        {"empty container",
         [&] {
             top->setScaleX(1);
             top->removeChildren();
         },
         left.get()},
        {"overlay", [&] { display->overlay()->addChild(cover); }, cover.get()},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        row.change();
        DisplayObject* target = nullptr;
        native.listen(StageEvent::POINTER_UP, row.hit->life(), [] {});
        Lifetime life;
        for (auto* object :
             {static_cast<DisplayObject*>(cover.get()), static_cast<DisplayObject*>(left.get())}) {
            object->events().listen(TOUCH, life, [&](const TouchEvent& event) {
                target = event.touches.at(0).target.get();
            });
        }
        press(10);
        EXPECT_EQ(target, row.hit);
        release(10);
    }
}

}  // namespace platform
