#include <gtest/gtest.h>

#include "client/core/board/ObjectView.h"
#include "platform/display/Container.h"
#include "tests/support/Client.h"
#include "tests/support/WholeClient.h"

namespace quill {
namespace {

/// A client whose sheet "ui-everywhere" is not loaded yet.
class Scene : public test::Client {
public:
    Scene() {
        packaged = test::packagedFiles();
        display.start([this] { return objects.display(); }, {});
        display.frame(0);
    }
    void add(const std::string& name, platform::Point point, std::int32_t layer = 6) {
        objects.fromSpritesheet("ui-everywhere", "qm_back", layer, name, point);
    }
    /// Whether the first is drawn over the second.
    bool covers(const std::string& front, const std::string& back) {
        const auto place = [&](const std::string& name) {
            const auto& container = *objects.find(name)->container();
            return std::pair(objects.display()->indexOf(*container.parent()),
                             container.parent()->indexOf(container));
        };
        return place(front) > place(back);
    }

    ObjectView& objects = get<ObjectView>();
};

TEST(ObjectView, WhoStandsFartherInFrontCoversTheOthers) {
    Scene scene;
    scene.add("behind", {1500, 900});
    scene.add("front", {1400, 1000});
    scene.add("right", {1600, 900});
    scene.add("shadow", {1500, 1200}, 3);
    EXPECT_TRUE(scene.covers("front", "behind"));
    EXPECT_TRUE(scene.covers("right", "behind"));
    EXPECT_TRUE(scene.covers("behind", "shadow"));

    scene.objects.setPoint("behind", {1500, 1001});
    EXPECT_TRUE(scene.covers("behind", "front"));
}

TEST(ObjectView, APictureThatComesLateShowsOnlyOnWhatIsStillThere) {
    Scene scene;
    scene.add("gone", {1500, 900});
    scene.add("kept", {1500, 900});
    const auto gone = scene.objects.find("gone");
    scene.objects.remove("gone");
    EXPECT_EQ(scene.objects.find("kept")->picture(), nullptr);
    scene.advance(1);
    EXPECT_NE(scene.objects.find("kept")->picture(), nullptr);
    EXPECT_EQ(gone->picture(), nullptr);
}

TEST(ObjectView, WhoWaitsForAPictureThatIsNotThereGoesOnAtOnce) {
    Scene scene;
    int calls = 0;
    scene.objects.move("nobody", {0, 0}, 1, platform::Ease::LINEAR, [&] { ++calls; });
    scene.objects.play("nobody", {"", "attack"}, [&] { ++calls; });
    EXPECT_EQ(calls, 2);
}

TEST(ObjectView, ANewMoveTakesThePlaceOfTheOldOne) {
    Scene scene;
    scene.add("piece", {1000, 1000});
    int first = 0, second = 0;
    scene.objects.move("piece", {2000, 1000}, 1, platform::Ease::LINEAR, [&] { ++first; });
    scene.advance(0.5);
    EXPECT_NEAR(scene.objects.find("piece")->point().x, 1500, 1);
    scene.objects.move("piece", {1000, 1000}, 1, platform::Ease::LINEAR, [&] { ++second; });
    scene.advance(2);
    EXPECT_EQ(first, 0);
    EXPECT_EQ(second, 1);
    EXPECT_NEAR(scene.objects.find("piece")->point().x, 1000, 0.001);
}

TEST(ObjectView, ANameIsFreeWhileItsPictureFades) {
    Scene scene;
    scene.add("piece", {1000, 1000});
    scene.objects.fadeAway("piece", 1);
    EXPECT_FALSE(scene.objects.isReady("piece"));
    scene.add("piece", {1000, 1000});
    const platform::Container& layer = *scene.objects.find("piece")->container()->parent();
    EXPECT_EQ(layer.count(), 2);
    scene.advance(2);
    EXPECT_EQ(layer.count(), 1);
    EXPECT_TRUE(scene.objects.isReady("piece"));
}

}  // namespace
}  // namespace quill
