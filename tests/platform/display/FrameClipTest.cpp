#include <gtest/gtest.h>

#include "platform/app/NativeStage.h"
#include "platform/display/Display.h"
#include "platform/display/FrameClip.h"
#include "tests/platform/display/Screen.h"

namespace platform {

struct FrameClips : testing::Test {
    MemoryStage native;
    Display display{native, {.gpu = false}};
    std::shared_ptr<FrameClip> clip = std::make_shared<FrameClip>(frames(3), 10);
    int passes = 0;

    std::vector<std::shared_ptr<Texture>> frames(int count) {
        std::vector<std::shared_ptr<Texture>> textures;
        while (count-- > 0) textures.push_back(*display.makeTexture(test::picture("r")));
        return textures;
    }
    FrameClips() {
        clip->events().listen(FrameClip::COMPLETE, clip->life(), [this] { ++passes; });
        display.animations().add(clip);
        display.animations().add(clip);
    }
};

TEST_F(FrameClips, PlayForEver) {
    for (const int frame : {1, 2, 0, 1, 2, 0}) {
        display.frame(0.1);
        EXPECT_EQ(clip->frame(), frame);
    }
    EXPECT_EQ(passes, 2);
    display.frame(5);  // after a stop; it counts as a tenth of a second
    EXPECT_EQ(clip->frame(), 1);
}

TEST_F(FrameClips, StandStillWhenTheyAreToldTo) {
    display.frame(0.1);
    clip->pause();
    display.frame(0.1);
    EXPECT_EQ(clip->frame(), 1);
    clip->play();
    display.stop();
    display.frame(0.1);
    EXPECT_EQ(clip->frame(), 1);
    display.resume();
    display.frame(0.1);
    EXPECT_EQ(clip->frame(), 2);
    display.animations().remove(*clip);
    display.frame(0.1);
    EXPECT_EQ(clip->frame(), 2);
}

TEST_F(FrameClips, OfCalmOnesAllMoveInTheSameFewFrames) {
    struct Flag : Animated {
        void advance(double seconds) override { moves.push_back(seconds); }
        std::vector<double> moves;
    };
    const auto first = std::make_shared<Flag>(), second = std::make_shared<Flag>();
    display.animations().add(first, Pace::CALM);
    display.frame(1.0 / 60);
    display.animations().add(second, Pace::CALM);
    for (int frame = 1; frame < 60; ++frame) {
        display.frame(1.0 / 60);
        EXPECT_EQ(first->moves, second->moves);
    }
    ASSERT_EQ(first->moves.size(), 20U);
    EXPECT_NEAR(first->moves.front(), 0.05, 1e-6);
}

TEST_F(FrameClips, TakeOtherFramesAtTheirOwnCompletion) {
    clip->events().listen(FrameClip::COMPLETE, clip->life(),
                          [this] { clip->setFrames(frames(1)); });
    display.frame(0.1);
    display.frame(0.1);
    EXPECT_EQ(clip->frame(), 0);
    EXPECT_EQ(clip->frameCount(), 1);
    clip->dispose();
    display.frame(0.1);
    EXPECT_EQ(passes, 1);
}

}  // namespace platform
