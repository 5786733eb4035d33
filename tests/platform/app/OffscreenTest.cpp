/*
 * Draws on the offscreen test stage and changes its size, to check that drawing reaches the far
 * corner after a resize and that a stage leaving the full screen obeys a limit set meanwhile.
 */
#include <epoxy/gl.h>
#include <gtest/gtest.h>

#include "tests/support/Offscreen.h"

using namespace platform;

namespace {

TEST(Offscreen, DrawsOnItsWholeStageAtEverySize) {
    auto& stage = test::offscreen(200, 100).stage();
    for (const int width : {200, 1920, 90}) {
        stage.resizeWindow(width, 100);
        glViewport(0, 0, width, 100);
        glClearColor(1, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
        unsigned char pixel[4] = {};
        // At a width of 1920 this reads (1919, 99), far outside the first 200 by 100. The pixel
        // starts at zero, so a read that brings nothing cannot pass for red.
        glReadPixels(width - 1, 99, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel);
        EXPECT_EQ(pixel[0], 255) << width;
    }
}

TEST(Offscreen, ComesBackFromTheFullScreenAsItWas) {
    auto& stage = test::offscreen(800, 600).stage();
    int resized = 0;
    const Lifetime life;
    stage.listen(StageEvent::RESIZED, life, [&] { ++resized; });
    stage.setFullScreen(true);
    EXPECT_EQ(stage.width(), stage.screenWidth());
    stage.limitWindow(700, 600);
    EXPECT_EQ(stage.width(), stage.screenWidth()) << "the limit is for windows";
    stage.setFullScreen(false);
    // The window was 800 wide before, so coming back applies the limit of 700. The two events are
    // for going in and coming back; the limit itself adds none.
    EXPECT_EQ(stage.width(), 700);
    EXPECT_EQ(resized, 2);
}

}  // namespace
