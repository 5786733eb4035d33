/*
 * Checks where a view places itself, when it is drawn and what becomes of it when it is disposed
 * of or can't be drawn. Each small view below stands for one case, and is injectable so that the
 * injector or a state can make it. Tests create one, let time pass and then look at its place, its
 * parent, its count of drawings or the state of the client.
 */
#include <gtest/gtest.h>

#include "client/controller/StateEvent.h"
#include "client/framework/assets/ImageLoader.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "client/ui/Group.h"
#include "tests/client/ui/Screen.h"

namespace quill {

// Opens dock and screen to the tests. It sets no dock itself, so it shows where a view lies that
// was told nothing.
struct Pane : ViewComponent {
    void compose() override {}
    using ViewComponent::dock;
    using ViewComponent::screen;
};
INJECTABLE(Pane)

/// Needs more than the common sheet.
struct Needy : ViewComponent {
    // Asked for in init, so the drawing has to wait for the picture.
    void init() override { preloadImage("background/qm_hud_popup.png"); }
    // Counted, since a drawing that comes twice is as wrong as one that doesn't come.
    void compose() override { ++composed; }
    int composed = 0;
};
INJECTABLE(Needy)

/// Lacks a picture that it wants to show.
struct Broken : ViewComponent {
    // Fails while it is drawn, unlike Lacking, which fails while it loads.
    void compose() override { addImage("noSuchPicture"); }
};
INJECTABLE(Broken)

/// Waits for a sheet that doesn't exist.
struct Lacking : ViewComponent {
    void init() override { preloadSheet("noSuchSheet"); }
    void compose() override {}
};
INJECTABLE(Lacking)

/// Has a panel inside from the start.
struct Framed : ViewComponent {
    void init() override {
        dock(Dock::UPPER_LEFT);
        panel = addComponent<Pane>();
    }
    void compose() override {}
    std::shared_ptr<Pane> panel;
};
INJECTABLE(Framed)

namespace {

TEST(ViewComponent, HoldsOnToItsPointOfTheScreen) {
    test::Screen screen;
    const auto panel = screen.client.get<Injector>().instantiate<Pane>();
    screen.view->add(panel, 300, 200);  // a parent that lies anywhere changes nothing
    // The expected places follow from 1136 design units across and 640 to 852 down. At 2272 x 1080
    // the height decides: 1080 / 640 = 1.6875, the screen is 1917 wide, and half of the remaining
    // 355 is 177.5. At 1136 x 1000 the scale is 1 and 148 are left over, so the bottom lies at
    // 1000 - 74 = 926.
    const struct {
        Dock dock;
        int width, height;
        platform::Point place;
    } rows[] = {
        {Dock::CENTER, 1136, 640, {568, 320}},
        {Dock::CENTER, 1136, 1000, {568, 500}},  // 852 design units are the most
        {Dock::BOTTOM_CENTER, 1136, 1000, {568, 926}},
        {Dock::UPPER_LEFT, 2272, 1080, {177.5, 0}},
        {Dock::BOTTOM_RIGHT, 2048, 1536, {2048, 1536}},
        {Dock::CENTER_LEFT, 800, 480, {0, 240}},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(testing::Message() << row.width << " x " << row.height);
        panel->dock(row.dock);
        screen.resize(row.width, row.height);
        panel->updateDock();
        const auto place = panel->localToStage({0, 0});
        EXPECT_NEAR(place.x, row.place.x, 0.01);
        EXPECT_NEAR(place.y, row.place.y, 0.01);
        // One design unit is as large in a panel as in the screen around it.
        EXPECT_NEAR(panel->toStage().a, screen.view->toStage().a, 1e-9);
        const auto area = panel->screen();
        const auto corner = panel->localToStage({area.x, area.y});
        // The design area is centred: what it leaves of the window's width is shared by both
        // sides.
        EXPECT_NEAR(corner.x, (row.width - area.width * panel->toStage().a) / 2, 0.01);
    }
}

TEST(ViewComponent, IsDrawnWhenAllThatItNeedsIsThere) {
    test::Screen screen;
    auto& images = screen.client.get<ImageLoader>();
    const auto view = screen.client.get<Injector>().instantiate<Needy>();
    EXPECT_EQ(view->composed, 0);
    while (!images.has("background/qm_hud_popup.png")) screen.client.advance(0.001);
    // Somebody throws it out just before the view is drawn.
    images.remove("background/qm_hud_popup.png");
    // The picture has to be loaded a second time, and still the view is drawn once.
    screen.client.advance(1);
    EXPECT_EQ(view->composed, 1);
    EXPECT_TRUE(view->isLoaded());
    EXPECT_TRUE(images.has("background/qm_hud_popup.png"));
    view->dispose();
    // The view gives its picture back when it goes.
    EXPECT_FALSE(images.has("background/qm_hud_popup.png"));
}

TEST(ViewComponent, NeverDrawsAfterItsDisposal) {
    test::Screen screen;
    const auto view = screen.client.get<Injector>().instantiate<Needy>();
    // The picture is still on its way; its arrival must not draw the view.
    view->dispose();
    screen.client.advance(1);
    EXPECT_EQ(view->composed, 0);
}

TEST(ViewComponent, LeavesTheScreenBeforeItWhenItCantBeDrawn) {
    test::Screen screen;
    screen.client.get<StateMap>().add<Broken>(States::STORE_MAIN);
    screen.client.get<StateMap>().add<Lacking>(States::DRAFT_MAIN);
    for (const char* state : {States::STORE_MAIN, States::DRAFT_MAIN}) {
        SCOPED_TRACE(state);
        screen.client.go(state);
        // The error comes out of advance, and the client must be usable afterwards: the second
        // state is tried on the same one.
        EXPECT_THROW(screen.client.advance(10), std::runtime_error);
        EXPECT_EQ(screen.client.state(), States::MY_CARDS);
        EXPECT_FALSE(screen.client.get<ViewController>().isLocked());
    }
}

TEST(ViewComponent, KeepsTheViewsInsideInTheirPlacesWhenTheWindowChanges) {
    test::Screen screen;
    screen.client.get<StateMap>().add<Framed>(States::STORE_MAIN);
    screen.client.show(States::STORE_MAIN);
    screen.resize(800, 480);
    const auto panel = screen.client.get<ViewController>().findView<Framed>()->panel;
    // Half of 800: the pane keeps to the middle of the screen although the view around it is
    // docked at the upper left, and no test code calls updateDock here.
    EXPECT_NEAR(panel->localToStage({0, 0}).x, 400, 0.01);
}

TEST(ViewComponent, WaitsForTheViewsInside) {
    test::Screen screen;
    const auto inside = screen.view->addComponent<Needy>();
    const auto later = screen.view->addGroup();
    // The view is returned at once but has no parent until its picture is there.
    EXPECT_EQ(inside->parent(), nullptr);
    screen.client.advance(1);
    EXPECT_EQ(inside->parent(), screen.view.get());
    screen.client.get<StateMap>().add<test::BlankScreen>(States::STORE_MAIN);
    // It was added before the group, so it must lie beneath it, although it joined later.
    EXPECT_LT(screen.view->indexOf(*inside), screen.view->indexOf(*later));  // its place was kept
    screen.client.show(States::STORE_MAIN);
    // Another screen takes over, and the old one disposes of the views inside it.
    EXPECT_TRUE(inside->disposed());
}

}  // namespace
}  // namespace quill
