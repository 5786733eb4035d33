#include <gtest/gtest.h>

#include "platform/display/Atlas.h"
#include "platform/display/Container.h"
#include "platform/display/Display.h"
#include "platform/skeleton/Armature.h"
#include "platform/skeleton/SkeletonFactory.h"
#include "tests/platform/skeleton/SkeletonFile.h"
#include "tests/support/Offscreen.h"

namespace platform {
namespace {

class SkeletonFactoryTest : public testing::Test {
protected:
    /// The colour that the player sees there, as RRGGBB.
    std::uint32_t color(int x, int y) {
        display.render();
        const Bitmap screen = display.screenshot();
        const auto* pixel = reinterpret_cast<const unsigned char*>(screen.pixels.data()) +
                            (static_cast<std::size_t>(y) * screen.width + x) * 4;
        return pixel[0] << 16 | pixel[1] << 8 | pixel[2];
    }

    Display display{::test::offscreen(160, 100).stage(), {}};
    SkeletonFactory factory{display};
    Bytes file = test::skeletonFile(test::FIGURE);
};

constexpr std::uint32_t RED = 0xFF0000;

TEST_F(SkeletonFactoryTest, ADamagedFileChangesNothing) {
    ASSERT_TRUE(factory.parse(file, "figure"));
    const auto atlas = factory.atlas("figure");
    for (const Bytes& damaged : {Bytes(), file.substr(0, file.size() / 2), Bytes(5000, 'x')}) {
        EXPECT_FALSE(factory.parse(damaged, "figure"));
        EXPECT_FALSE(factory.parse(damaged, "other"));
    }
    EXPECT_EQ(factory.atlas("figure"), atlas);
    EXPECT_FALSE(factory.has("other"));
    EXPECT_EQ(factory.build("other"), nullptr);
    EXPECT_EQ(factory.picture("other", "red"), nullptr);
}

TEST_F(SkeletonFactoryTest, PicturesHaveSmoothEdgesBetweenPixels) {
    ASSERT_TRUE(factory.parse(file, "figure"));
    const auto armature = factory.build("figure");
    armature->display()->setX(0.75);  // a quarter of pixel 40 is covered
    display.stage()->addChild(armature->display());
    const std::uint32_t red = color(40, 50) >> 16;
    EXPECT_GT(red, 0x20);
    EXPECT_LT(red, 0x60);
}

TEST_F(SkeletonFactoryTest, PicturesComeBackAfterALostContext) {
    ASSERT_TRUE(factory.parse(file, "figure"));
    const auto armature = factory.build("figure");
    display.stage()->addChild(armature->display());
    EXPECT_EQ(color(50, 50), RED);

    const auto texture = factory.atlas("figure")->texture();
    texture->onRestore([&] { texture->upload(*decodePicture(file)); });
    display.loseContext();
    EXPECT_EQ(color(50, 50), RED);
}

TEST_F(SkeletonFactoryTest, ARemovedSkeletonStaysWithItsArmatures) {
    const auto before = display.statistics().textureBytes;
    ASSERT_TRUE(factory.parse(file, "figure"));
    auto armature = factory.build("figure");
    display.stage()->addChild(armature->display());
    factory.remove("figure");
    EXPECT_FALSE(factory.has("figure"));
    armature->play();
    armature->advance(0.1);
    EXPECT_EQ(color(50, 50), RED);

    armature->display()->removeFromParent();
    armature.reset();
    EXPECT_EQ(display.statistics().textureBytes, before);
}

}  // namespace
}  // namespace platform
