#include <functional>
#include <numbers>

#include "platform/display/Filter.h"
#include "platform/display/Image.h"
#include "platform/display/Painter.h"
#include "tests/platform/display/Screen.h"

namespace platform {

using Pictures = test::Screen;

// An atlas with one picture of three by two, whose neighbours must not be seen, and the same one
// trimmed of a transparent column on its left.
struct PicturesOnWholePixels : test::Screen {
    std::shared_ptr<Texture> atlas = texture("wwwww/wrgbw/wkrgw/wwwww");
    std::shared_ptr<Texture> part = atlas->part({1, 1, 3, 2});
    std::shared_ptr<Texture> trimmed = atlas->part({1, 1, 3, 2}, {1, 0, 4, 2});
};

TEST_F(PicturesOnWholePixels, AreDrawnPixelByPixel) {
    const struct {
        const char* name;
        std::shared_ptr<Texture> texture;
        void (*place)(Image&);
        const char* screen;
    } rows[] = {
        {"as it is", part, [](Image& i) { i.moveTo(1, 1); }, "kkkkkk/krgbkk/kkrgkk/kkkkkk"},
        {"centred, half a pixel off", part,
         [](Image& i) {
             i.setPivot(1.5, 1);
             i.moveTo(3, 2);
         },
         "kkkkkk/krgbkk/kkrgkk/kkkkkk"},
        {"mirrored", part,
         [](Image& i) {
             i.setScaleX(-1);
             i.moveTo(4, 1);
         },
         "kkkkkk/kbgrkk/kgrkkk/kkkkkk"},
        {"upside down", part,
         [](Image& i) {
             i.setScaleY(-1);
             i.moveTo(1, 3);
         },
         "kkkkkk/kkrgkk/krgbkk/kkkkkk"},
        {"a quarter turned", part,
         [](Image& i) {
             i.setRotation(std::numbers::pi / 2);
             i.moveTo(3, 0);
         },
         "kkrkkk/krgkkk/kgbkkk/kkkkkk"},
        {"across the edge", part, [](Image& i) { i.moveTo(-1, 3); }, "kkkkkk/kkkkkk/kkkkkk/gbkkkk"},
        {"trimmed", trimmed, [](Image& i) { i.moveTo(1, 1); }, "kkkkkk/kkrgbk/kkkrgk/kkkkkk"},
        {"trimmed and mirrored", trimmed,
         [](Image& i) {
             i.setScaleX(-1);
             i.moveTo(5, 1);
         },
         "kkkkkk/kbgrkk/kgrkkk/kkkkkk"},
        {"clipped", part,
         [](Image& i) {
             i.moveTo(1, 1);
             i.setClip(Rectangle{1, 0, 1, 2});
         },
         "kkkkkk/kkgkkk/kkrkkk/kkkkkk"},
        {"tinted", part, [](Image& i) { i.setColor(0xFF00FF); }, "rkbkkk/krkkkk/kkkkkk/kkkkkk"},
        {"invisible", part, [](Image& i) { i.setVisible(false); }, "kkkkkk/kkkkkk/kkkkkk/kkkkkk"},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        const auto image = show(std::make_shared<Image>(row.texture));
        row.place(*image);
        EXPECT_EQ(shown(), row.screen);
        image->removeFromParent();
    }
}

TEST_F(Pictures, LieAboveEachOther) {
    show(std::make_shared<Quad>(6, 4, 0xFF0000));
    show(std::make_shared<Image>(texture("g..g")), 1, 1);
    const auto group = show(std::make_shared<Container>(), 2, 0);
    group->setClip(Rectangle{0, 0, 2, 2});
    group->addChild(std::make_shared<Quad>(5, 5, 0x0000FF));
    display.overlay()->addChild(std::make_shared<Quad>(1, 4, 0xFFFFFF));
    EXPECT_EQ(shown(), "wrbbrr/wgbbgr/wrrrrr/wrrrrr");

    // What covers everything hides what lies below, but nothing above.
    show(std::make_shared<Quad>(6, 4, 0x00FF00));
    EXPECT_EQ(shown(), "wggggg/wggggg/wggggg/wggggg");
}

TEST_F(Pictures, KeepTheirCornersWhenTheyAreStretched) {
    const auto frame = texture("rgb/www/bgr");
    const struct {
        const char* name;
        double width, height;
        const char* screen;
    } rows[] = {
        {"larger", 6, 4, "rggggb/wwwwww/wwwwww/bggggr"},
        {"as it is", 3, 3, "rgbkkk/wwwkkk/bgrkkk/kkkkkk"},
        {"no room for the middle", 2, 2, "rbkkkk/brkkkk/kkkkkk/kkkkkk"},
        {"nothing", 0, 2, "kkkkkk/kkkkkk/kkkkkk/kkkkkk"},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        const auto slices = show(std::make_shared<NineSlice>(frame, 1, 1, 1, 1));
        slices->setWidth(row.width);
        slices->setHeight(row.height);
        EXPECT_EQ(shown(), row.screen);
        slices->removeFromParent();
    }
}

TEST_F(Pictures, ShowNoSeamsBetweenTheirParts) {
    display.resize(80, 60);
    show(std::make_shared<Quad>(80, 60, 0x0000FF));
    const auto slices =
        show(std::make_shared<NineSlice>(texture("www/www/www"), 1, 1, 1, 1), 3.3, 2.7);
    slices->setWidth(31);
    slices->setHeight(23.5);
    slices->setScale(1.37);
    for (const double angle : {0.0, 0.3}) {
        slices->setRotation(angle);
        const Bitmap shot = display.screenshot();
        // Along a line through all parts, from well inside on.
        for (double at = 2; at < 28; at += 0.25) {
            const Point place = slices->localToStage({at, at * 0.7});
            const auto pixel = std::size_t(4) * (int(place.y) * 80 + int(place.x));
            ASSERT_EQ(shot.pixels.substr(pixel, 4), "\xFF\xFF\xFF\xFF") << angle << " " << at;
        }
    }
}

TEST_F(Pictures, MultiplyAlphaDownwards) {
    const auto group = show(std::make_shared<Container>());
    group->setAlpha(0.5);
    const auto quad = std::make_shared<Quad>(6, 4, 0xFFFFFF);
    group->addChild(quad);
    const auto half = std::make_shared<Image>(texture("w"));
    half->setAlpha(0.5);
    quad->setVisible(false);
    group->addChild(half);
    EXPECT_NEAR(static_cast<unsigned char>(display.screenshot().pixels[0]), 64, 1);
}

/// Blue in the middle, red round about.
struct Glow : DisplayObject {
    Rectangle contentBounds() const override { return {-10, -10, 20, 20}; }
    void draw(Painter& painter) override {
        constexpr std::uint32_t BLUE = 0x0000FF, RED = 0xFF0000;
        constexpr PaintedCorner CORNERS[] = {
            {0, 0, BLUE}, {-10, -10, RED}, {10, -10, RED}, {10, 10, RED}, {-10, 10, RED}};
        constexpr std::uint16_t TRIANGLES[] = {0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 1};
        painter.triangles(CORNERS, TRIANGLES);
    }
};

TEST_F(Pictures, BlendTheColoursOfTriangles) {
    display.resize(21, 21);
    show(std::make_shared<Glow>(), 10.5, 10.5);
    const Bitmap shot = display.screenshot();
    const auto color = [&](int x, int y) {
        return std::pair(int(static_cast<unsigned char>(shot.pixels[4 * (y * 21 + x)])),
                         int(static_cast<unsigned char>(shot.pixels[4 * (y * 21 + x) + 2])));
    };
    EXPECT_EQ(color(10, 10), std::pair(0, 255));
    EXPECT_NEAR(color(15, 10).first, 127, 2);
    EXPECT_NEAR(color(15, 10).second, 127, 2);
    EXPECT_GT(color(19, 10).first, 220);
}

TEST_F(Pictures, CanBePhotographed) {
    const auto group = std::make_shared<Container>();
    group->addChild(std::make_shared<Image>(texture("rg/bw")));
    group->moveTo(1, 0);
    const auto photo = display.photograph(*group, 3, 2);
    show(std::make_shared<Image>(*photo), 2, 1);
    EXPECT_EQ(shown(), "kkkkkk/kkkrgk/kkkbwk/kkkkkk");
    EXPECT_FALSE(display.photograph(*group, 1 << 20, 10));
}

TEST_F(Pictures, AreDrawnAgainOnlyWhenTheyChange) {
    const auto red = texture("r"), green = texture("g");
    const auto image = show(std::make_shared<Image>(red));
    const auto filter = std::make_shared<ColorFilter>();
    const std::function<void()> changes[] = {
        [&] { image->setX(1); },
        [&] { image->setFilter(filter); },
        [&] { filter->adjustBrightness(0.5); },
        [&] { image->setTexture(green); },
        [&] { green->upload(test::picture("b")); },
        [&] { display.stage()->addChild(std::make_shared<Container>()); },
        [&] { display.resize(5, 5); },
        [&] { image->removeFromParent(); },
    };
    display.render();
    EXPECT_FALSE(display.render());
    image->setVisible(true);  // as it was
    EXPECT_FALSE(display.render());
    for (const auto& change : changes) {
        SCOPED_TRACE(&change - changes);
        change();
        EXPECT_TRUE(display.render());
        EXPECT_FALSE(display.render());
    }
    image->setX(3);  // not on the display any more
    EXPECT_FALSE(display.render());
}

}  // namespace platform
