#include <gmock/gmock.h>

#include "platform/app/NativeStage.h"
#include "platform/display/Container.h"
#include "platform/display/Display.h"

namespace platform {

using testing::ElementsAre;

struct Displays : testing::Test {
    MemoryStage native{100, 50};
    std::vector<std::string> told;
    Lifetime life;

    void start(Display& display) {
        const auto note = [this](const char* text) {
            return [this, text] { told.push_back(text); };
        };
        display.listen(DisplayLayerEvent::CONTEXT_CREATED, life, note("context"));
        display.listen(DisplayLayerEvent::SURFACE_ERROR, life, note("no surface"));
        display.listen(DisplayLayerEvent::ROOT_CREATED, life, note("root"));
        display.listen(DisplayLayerEvent::RESIZED, life, note("resized"));
        display.start([] { return std::make_shared<Container>(); }, note("ready"));
    }
};

TEST_F(Displays, StartInTheNextFrame) {
    Display display(native, {.gpu = false});
    const auto beneath = std::make_shared<Container>();
    display.stage()->addChild(beneath);
    start(display);
    EXPECT_FALSE(display.hasContext());
    EXPECT_THAT(told, ElementsAre());
    display.frame(0.1);
    display.frame(0.1);
    EXPECT_TRUE(display.hasContext());
    EXPECT_THAT(told, ElementsAre("context", "root", "ready"));
    EXPECT_THAT(display.stage()->children(), ElementsAre(display.root(), beneath));
}

TEST_F(Displays, SayWhenThereIsNothingToDrawWith) {
    Display display(native, {.gpu = true});
    start(display);
    display.frame(0.1);
    EXPECT_THAT(told, ElementsAre("no surface"));
    EXPECT_FALSE(display.hasContext());
    EXPECT_FALSE(display.render());
}

TEST_F(Displays, FollowTheWindow) {
    Display display(native, {.gpu = false});
    start(display);
    native.resizeWindow(200, 80);
    EXPECT_EQ(display.width(), 200);
    EXPECT_EQ(display.height(), 80);
    display.resize(200, 80);
    EXPECT_THAT(told, ElementsAre("resized"));
}

}  // namespace platform
