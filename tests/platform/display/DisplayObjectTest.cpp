/*
 * Builds trees of quads and containers on a stage in memory and checks where objects lie, in what
 * order they are kept and what they are told. Geometry passes from child to parent through pivot,
 * scale, rotation and position. Events start from the display: an object hears that it came or
 * left when its branch joins or leaves the stage, and hears frames while it is there. Several
 * tests change the tree from within a listener or destroy a display.
 */
#include <gmock/gmock.h>

#include <numbers>

#include "platform/app/NativeStage.h"
#include "platform/display/Container.h"
#include "platform/display/Display.h"
#include "platform/display/DisplayObject.h"
#include "platform/display/Image.h"

namespace platform {
namespace {

using testing::ElementsAre;

// The display refers to native, so native is declared first and destroyed after it. No GL context
// is needed, since the display is made without the GPU.
struct Tree : testing::Test {
    MemoryStage native{200, 100};
    Display display{native, {.gpu = false}};
    std::shared_ptr<Quad> quad = std::make_shared<Quad>(20, 10, 0);
    std::vector<std::string> told;

    // Writes the object's events into told as its name and a word, such as quad came. The
    // listeners are bound to the object's own life and do not hold a pointer to it, so they do not
    // keep it alive.
    void note(const std::shared_ptr<DisplayObject>& object, const std::string& name) {
        const auto write = [this, name](const char* what) { told.push_back(name + what); };
        object->events().listen(DisplayEvent::ADDED_TO_STAGE, object->life(),
                                [write] { write(" came"); });
        object->events().listen(DisplayEvent::REMOVED_FROM_STAGE, object->life(),
                                [write] { write(" left"); });
        object->events().listen(DisplayEvent::FRAME, object->life(), [write] { write(" frame"); });
    }
};

/// Refuses to let its children go to another parent, and counts who tries.
struct Guard : Container {
    // Counts the call and then lets the child go as any container does.
    void removeChild(DisplayObject& child, bool dispose) override {
        ++removals;
        Container::removeChild(child, dispose);
    }
    int removals = 0;
};

}  // namespace

TEST_F(Tree, PlacesObjectsByPivotScaleAndRotation) {
    // The pivot is taken away first, then come scale, rotation and position. In the third row (20,
    // 10) less (10, 5), doubled, is (20, 10). In the last row x is scaled to 60 and the turn makes
    // (10, -60); turning first would give (30, -20).
    const struct {
        const char* name;
        void (*place)(DisplayObject&);
        Point corner;  // (20, 10) of the object, on the stage
        Rectangle bounds;
    } rows[] = {
        {"moved", [](DisplayObject& o) { o.moveTo(5, 6); }, {25, 16}, {5, 6, 20, 10}},
        {"pivot",
         [](DisplayObject& o) {
             o.setPivot(10, 5);
             o.moveTo(100, 50);
         },
         {110, 55},
         {90, 45, 20, 10}},
        {"scaled about its pivot",
         [](DisplayObject& o) {
             o.setPivot(10, 5);
             o.setScale(2);
         },
         {20, 10},
         {-20, -10, 40, 20}},
        {"mirrored", [](DisplayObject& o) { o.setScaleX(-1); }, {-20, 10}, {-20, 0, 20, 10}},
        {"turned clockwise",
         [](DisplayObject& o) { o.setRotation(std::numbers::pi / 2); },
         {-10, 20},
         {-10, 0, 10, 20}},
        {"scaled before it is turned",
         [](DisplayObject& o) {
             o.setRotation(-std::numbers::pi / 2);
             o.setScaleX(3);
         },
         {10, -60},
         {0, -60, 10, 60}},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        const auto object = std::make_shared<Quad>(20, 10, 0);
        display.stage()->addChild(object);
        row.place(*object);
        EXPECT_EQ(object->localToStage({20, 10}), row.corner);
        // The way back must undo the same steps in reverse.
        EXPECT_EQ(object->stageToLocal(row.corner), (Point{20, 10}));
        EXPECT_EQ(object->boundsIn(nullptr), row.bounds);
        EXPECT_EQ(object->width(), row.bounds.width);
        // After a quarter turn width() spans the object's other side, 10 for the quad of 20 by 10,
        // so setting sizes is checked on unturned objects alone.
        if (object->rotation() != 0) continue;
        object->setWidth(50);
        object->setHeight(70);
        // This includes the mirrored row, where the scale is negative and the width still
        // positive.
        EXPECT_NEAR(object->width(), 50, 1e-9);
        EXPECT_NEAR(object->height(), 70, 1e-9);
    }
}

TEST_F(Tree, MeasuresContainersByTheirContent) {
    const auto outer = std::make_shared<Container>();
    const auto inner = std::make_shared<Container>();
    outer->addChild(std::make_shared<Container>());
    outer->addChild(inner);
    EXPECT_EQ(outer->width(), 0);
    // A factor from 0 to 30 does not exist, so the scale must stay 1.
    outer->setWidth(30);  // without content there is nothing to stretch
    EXPECT_EQ(outer->scaleX(), 1);

    inner->addChild(quad);
    quad->moveTo(100, 0);
    inner->setScale(2);
    outer->moveTo(7, 0);
    // The quad at 100, 20 by 10, is doubled by inner. The 7 by which outer itself is moved is not
    // part of its content.
    EXPECT_EQ(outer->contentBounds(), (Rectangle{200, 0, 40, 20}));
    EXPECT_EQ(quad->boundsIn(outer.get()), (Rectangle{200, 0, 40, 20}));
    // The clip counts in inner's own units, before its scale. It leaves 100 to 110 across and 0 to
    // 5 down, which doubled and moved by 7 gives 207, 20 wide and 10 high.
    inner->setClip(Rectangle{0, 0, 110, 5});
    EXPECT_EQ(outer->boundsIn(nullptr), (Rectangle{207, 0, 20, 10}));
}

TEST_F(Tree, KeepsChildrenInOrder) {
    Container container;
    std::vector<std::shared_ptr<Quad>> quads;
    for (int i = 0; i < 4; ++i) {
        // The width of a quad is its number, so that order() can tell them apart.
        quads.push_back(std::make_shared<Quad>(i, 1, 0));
        // 99 lies past the end and appends. The last quad goes in at the front.
        container.addChildAt(quads.back(), i == 3 ? 0 : 99);
    }
    const auto order = [&] {
        std::vector<int> widths;
        for (const auto& child : container.children()) widths.push_back(int(child->width()));
        return widths;
    };
    EXPECT_THAT(order(), ElementsAre(3, 0, 1, 2));
    // The index counts without the child itself: 3 is taken out of 3, 0, 1, 2 and put at place 2
    // of what is left.
    container.setIndex(*quads[3], 2);
    EXPECT_THAT(order(), ElementsAre(0, 1, 3, 2));
    // An index below zero means the front.
    container.setIndex(*quads[2], -5);
    EXPECT_THAT(order(), ElementsAre(2, 0, 1, 3));
    // Adding a child that is already there moves it to the end and does not double it.
    container.addChild(quads[0]);
    EXPECT_THAT(order(), ElementsAre(2, 1, 3, 0));
    container.sortChildren(
        [](const DisplayObject& a, const DisplayObject& b) { return a.width() < b.width(); });
    EXPECT_THAT(order(), ElementsAre(0, 1, 2, 3));
    EXPECT_EQ(container.indexOf(*quad), -1);
    container.removeChildren();
    EXPECT_EQ(quads[0]->parent(), nullptr);
}

TEST_F(Tree, LeavesTheOldParentByItsOwnWay) {
    const auto guard = std::make_shared<Guard>();
    guard->addChild(quad);
    // The quad moves straight to a new parent, which must take it out through the old parent's
    // virtual removeChild(). A container that overrides it would otherwise miss the loss.
    display.stage()->addChild(quad);
    EXPECT_EQ(guard->removals, 1);
    EXPECT_EQ(quad->parent(), display.stage().get());
}

TEST_F(Tree, TellsWhoComesAndGoes) {
    const auto outer = std::make_shared<Container>();
    const auto inner = std::make_shared<Container>();
    outer->addChild(inner);
    inner->addChild(quad);
    note(outer, "outer");
    note(quad, "quad");
    // The tree is not on the stage yet, so this frame reaches nobody in it.
    display.frame(0.1);
    display.stage()->addChild(outer);
    display.frame(0.1);
    // Inner is taken out, and the quad below it hears that it left, although its own parent has
    // not changed. Outer stays and goes on getting frames.
    inner->removeFromParent();
    display.frame(0.1);
    EXPECT_THAT(told, ElementsAre("outer came", "quad came", "outer frame", "quad frame",
                                  "quad left", "outer frame"));
}

TEST_F(Tree, SurvivesWhatListenersDo) {
    const auto outer = std::make_shared<Container>();
    outer->addChild(quad);
    // The first who comes disposes of everything, so the second never hears that it came.
    outer->events().listen(DisplayEvent::ADDED_TO_STAGE, outer->life(),
                           [&] { outer->removeFromParent(true); });
    note(quad, "quad");
    display.stage()->addChild(outer);
    EXPECT_TRUE(quad->disposed());
    EXPECT_THAT(told, ElementsAre("quad left"));
    told.clear();

    // Watches the last object without owning it, to show that nothing keeps it once the stage has
    // let go.
    std::weak_ptr<DisplayObject> last;
    for (const char* name : {"a", "b", "c"}) {
        const auto object = std::make_shared<Quad>(1, 1, 0);
        // The listener takes the name and not the object, as a shared pointer to its own object
        // could keep it alive.
        object->events().listen(DisplayEvent::FRAME, object->life(), [this, name] {
            told.push_back(name);
            // The first object empties the stage in the middle of the frame, so b and c must not
            // get theirs although they were there when it began.
            display.stage()->removeChildren(true);
        });
        display.stage()->addChild(object);
        last = object;
    }
    display.frame(0.1);
    display.frame(0.1);
    EXPECT_THAT(told, ElementsAre("a"));
    EXPECT_TRUE(last.expired());
}

TEST_F(Tree, CanOutliveTheDisplay) {
    // A second display on the same native stage, which can be destroyed while the fixture's own
    // one goes on.
    auto other = std::make_unique<Display>(native, DisplayOptions{.gpu = false});
    other->stage()->addChild(quad);
    note(quad, "quad");
    // The fixture still owns the quad, which must now stand without a stage and can still be
    // moved.
    other = nullptr;
    EXPECT_FALSE(quad->isOnStage());
    quad->moveTo(1, 2);
    display.stage()->addChild(quad);
    display.frame(0.1);
    // The listeners were added after the quad had joined the other display, so what it hears comes
    // from the second one. The end of the first display is not told as leaving.
    EXPECT_THAT(told, ElementsAre("quad came", "quad frame"));
}

}  // namespace platform
