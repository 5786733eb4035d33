#include <gtest/gtest.h>

#include <cmath>
#include <functional>

#include "platform/app/NativeStage.h"
#include "platform/display/Atlas.h"
#include "platform/display/Container.h"
#include "platform/display/Display.h"
#include "platform/display/Image.h"
#include "platform/skeleton/Armature.h"
#include "platform/skeleton/SkeletonFactory.h"
#include "tests/platform/skeleton/SkeletonFile.h"

namespace platform {
namespace {

class ArmatureTest : public testing::Test {
protected:
    void SetUp() override {
        ASSERT_TRUE(factory.parse(test::skeletonFile(test::FIGURE), "figure"));
        armature = factory.build("figure");
        armature->listen(Armature::COMPLETE, life, [this] { ++ends; });
    }

    /// Where the middle of what hangs on the bone is, seen from the figure's origin.
    static Point middle(Armature& figure, std::string_view bone) {
        const auto bounds = figure.bone(bone)->display()->boundsIn(figure.display().get());
        return {bounds.x + bounds.width / 2, bounds.y + bounds.height / 2};
    }
    Point middle(std::string_view bone) { return middle(*armature, bone); }

    MemoryStage native;
    Display display{native, {.gpu = false}};
    SkeletonFactory factory{display};
    std::shared_ptr<Armature> armature;
    int ends = 0;
    Lifetime life;
};

TEST_F(ArmatureTest, StandsAsTheSkeletonSaysUntilItPlays) {
    EXPECT_FALSE(armature->isPlaying());
    EXPECT_EQ(middle("body"), (Point{50, 50}));
    EXPECT_EQ(middle("arm"), (Point{80, 50}));
    EXPECT_EQ(armature->bone("tail"), nullptr);
    EXPECT_EQ(armature->bone("hand")->display(), nullptr);
}

TEST_F(ArmatureTest, TellsTheEndsOfItsClips) {
    const struct {
        const char* clip;
        std::vector<double> steps;
        int ends;
        bool plays;
        double bodyX;
    } rows[] = {
        {"idle", {0.5, 0.4}, 0, true, 59},    {"idle", {0.5, 0.5}, 1, true, 50},
        {"idle", {3.5}, 3, true, 55},         {"attack", {0.9}, 0, true, 50},
        {"attack", {0.9, 0.2}, 1, false, 50}, {"attack", {7, 7}, 1, false, 50},
        {"blink", {0.1}, 100, true, 50},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(testing::Message() << row.clip << ", " << row.steps[0]);
        ends = 0;
        ASSERT_TRUE(armature->play(row.clip));
        for (const double step : row.steps) armature->advance(step);
        EXPECT_EQ(ends, row.ends);
        EXPECT_EQ(armature->isPlaying(), row.plays);
        EXPECT_NEAR(middle("body").x, row.bodyX, 1e-6);
    }
}

TEST_F(ArmatureTest, LetsAListenerPlayStopOrEndIt) {
    const struct {
        const char* name;
        std::function<void()> react;
        int ends;
        bool plays;
    } rows[] = {
        {"nothing", [] {}, 3, true},
        {"play again", [this] { armature->play("idle"); }, 1, true},
        {"stop", [this] { armature->stop(); }, 1, false},
        {"dispose", [this] { armature->dispose(); }, 1, false},
        {"let go", [this] { armature.reset(); }, 1, false},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        int told = 0;
        armature = factory.build("figure");
        armature->listen(Armature::COMPLETE, life, [&] {
            ++told;
            row.react();
        });
        armature->play();
        armature->advance(3.5);
        EXPECT_EQ(told, row.ends);
        EXPECT_EQ(armature && armature->isPlaying(), row.plays);
    }
}

TEST_F(ArmatureTest, DoesNothingMoreOnceDisposed) {
    armature->play();
    armature->dispose();
    armature->advance(5);
    EXPECT_FALSE(armature->play());
    EXPECT_EQ(ends, 0);
}

TEST_F(ArmatureTest, HoldsTheLastMomentUntilAnotherClipStartsAfresh) {
    armature->play("attack");
    armature->advance(9);
    EXPECT_EQ(middle("body").y, 40);
    EXPECT_EQ(armature->clip(), "attack");
    // The default clip moves neither the arm nor the body's height: both go back.
    ASSERT_TRUE(armature->play());
    EXPECT_EQ(armature->clip(), "idle");
    EXPECT_EQ(middle("body"), (Point{50, 50}));
    EXPECT_EQ(middle("arm"), (Point{80, 50}));
    EXPECT_FALSE(armature->play("dance"));
    EXPECT_TRUE(armature->isPlaying());
}

TEST_F(ArmatureTest, PassesFromClipToClipWithoutAJumpIfWished) {
    armature->setBlending(0.2);
    armature->play("attack");
    EXPECT_EQ(middle("body").y, 40) << "there is nothing yet to pass from";
    armature->advance(9);
    armature->play();
    EXPECT_EQ(middle("body").y, 40);
    armature->advance(0.1);
    EXPECT_NEAR(middle("body").y, 45, 1e-6);
    // Another clip begins in the midst of it.
    armature->play("attack");
    EXPECT_NEAR(middle("body").y, 45, 1e-6);
    armature->advance(0.2);
    EXPECT_NEAR(middle("body").y, 40, 1e-6);
}

TEST_F(ArmatureTest, FadesAsOnePicture) {
    ASSERT_TRUE(factory.parse(
        test::skeletonFile(test::replaced(test::FIGURE,
                                          R"("attack", "length": 0.5, "plays": 2, "tracks": [)",
                                          R"("attack", "length": 0.5, "plays": 2, "tracks": [
                {"bone": "root", "property": "alpha", "keys": [[0, 1, "linear"], [0.5, 0, "linear"]]},)")),
        "figure"));
    armature = factory.build("figure");
    armature->play("attack");
    armature->advance(0.25);
    const auto alphaOf = [&](std::string_view bone) {
        return armature->bone(bone)->display()->parent()->alpha();
    };
    EXPECT_NEAR(alphaOf("body"), 1, 1e-6);
    EXPECT_NEAR(alphaOf("arm"), 0.5, 1e-6);
    const auto& whole = *armature->bone("body")->display()->parent()->parent();
    EXPECT_NEAR(whole.alpha(), 0.5, 1e-6);
    EXPECT_NE(whole.filter(), nullptr);
}

TEST_F(ArmatureTest, ShowsTheLastPictureHungOnABone) {
    const auto other = factory.build("figure");
    const auto hang = [&](std::string_view bone, std::string_view region) {
        armature->bone(bone)->setDisplay(factory.picture("figure", region));
    };
    const auto first = armature->bone("body")->display();
    first->removeFromParent(true);
    hang("body", "blue");
    hang("body", "red");
    hang("hand", "blue");
    hang("arm", "green");
    armature->play();
    armature->advance(0.5);

    const auto body = std::dynamic_pointer_cast<Image>(armature->bone("body")->display());
    EXPECT_EQ(body->texture(), factory.atlas("figure")->find("red"));
    EXPECT_EQ(middle("body"), (Point{55, 50}));
    EXPECT_EQ(middle("hand"), (Point{90, 50}));
    EXPECT_EQ(armature->bone("arm")->display(), nullptr);
    // The other figure of the same skeleton has noticed none of this.
    EXPECT_EQ(middle(*other, "body"), (Point{50, 50}));
    EXPECT_NE(other->bone("arm")->display(), nullptr);
}

TEST_F(ArmatureTest, SlantsWhatTurnsInsideAStretchedBone) {
    const std::string root = R"("parent": "", "x": 0, "y": 0, "rotation": 0, "scaleX": )";
    const std::string stretched = test::replaced(test::FIGURE, root + "1", root + "2");
    ASSERT_TRUE(factory.parse(test::skeletonFile(stretched), "stretched"));
    const auto figure = factory.build("stretched");
    figure->play("attack");
    figure->advance(0.25);  // the arm has turned by one radian
    const auto& arm = figure->bone("arm")->display();
    const Matrix place = figure->display()->toStage().inverse() * arm->toStage();
    EXPECT_NEAR(place.a, 2 * std::cos(1), 1e-4);
    EXPECT_NEAR(place.b, std::sin(1), 1e-4);
    EXPECT_NEAR(place.c, 2 * -std::sin(1), 1e-4);
    EXPECT_NEAR(place.d, std::cos(1), 1e-4);
    const Point pivot = place.apply({10, 10});
    EXPECT_NEAR(pivot.x, 160, 1e-4);
    EXPECT_NEAR(pivot.y, 40, 1e-4);
}

}  // namespace
}  // namespace platform
