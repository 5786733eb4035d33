#include <gmock/gmock.h>

#include "platform/display/Filter.h"
#include "platform/display/Image.h"
#include "tests/platform/display/Screen.h"

namespace platform {

struct Filters : test::Screen {
    std::vector<int> pixel(int x, int y) {
        const Bitmap shot = display.screenshot();
        const auto at = std::size_t(4) * (y * shot.width + x);
        std::vector<int> color;
        for (int i = 0; i < 3; ++i)
            color.push_back(static_cast<unsigned char>(shot.pixels[at + i]));
        return color;
    }
    static auto near(int red, int green, int blue) {
        const auto close = [](int value) {
            return testing::AllOf(testing::Ge(value - 2), testing::Le(value + 2));
        };
        return testing::ElementsAre(close(red), close(green), close(blue));
    }
};

TEST_F(Filters, ChangeColours) {
    const struct {
        const char* name;
        std::function<void(ColorFilter&)> adjust;
        int red, green, blue;
    } rows[] = {
        {"none", [](ColorFilter&) {}, 200, 100, 50},
        {"brighter", [](ColorFilter& f) { f.adjustBrightness(0.1); }, 226, 126, 76},
        {"grey", [](ColorFilter& f) { f.adjustSaturation(-1); }, 124, 124, 124},
        {"grey, then darker",
         [](ColorFilter& f) {
             f.adjustSaturation(-1);
             f.adjustBrightness(-0.15);
         },
         86, 86, 86},
        {"flat", [](ColorFilter& f) { f.adjustContrast(-1); }, 127, 127, 127},
        {"white flash", [](ColorFilter& f) { f.adjustBrightness(1); }, 255, 255, 255},
        {"half tinted", [](ColorFilter& f) { f.tint(0x0000FF, 0.5); }, 100, 50, 87},
        {"reset",
         [](ColorFilter& f) {
             f.tint(0, 1);
             f.reset();
         },
         200, 100, 50},
    };
    const auto quad = show(std::make_shared<Quad>(6, 4, 0xC86432));
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        const auto filter = std::make_shared<ColorFilter>();
        row.adjust(*filter);
        quad->setFilter(filter);
        EXPECT_THAT(pixel(1, 1), near(row.red, row.green, row.blue));
    }
}

TEST_F(Filters, Nest) {
    const auto grey = std::make_shared<ColorFilter>();
    grey->adjustSaturation(-1);
    const auto blue = std::make_shared<ColorFilter>();
    blue->tint(0x0000FF, 1);
    const auto group = show(std::make_shared<Container>());
    const auto quad = std::make_shared<Quad>(6, 4, 0xFFFFFF);
    group->addChild(quad);
    quad->setFilter(blue);
    group->setFilter(grey);
    EXPECT_THAT(pixel(1, 1), near(29, 29, 29));

    // What is drawn beforehand gets that of its parents as well.
    quad->setFilter(std::make_shared<GlowFilter>(0xFFFFFF, 1, 3));
    group->setFilter(blue);
    display.resize(40, 40);
    quad->resize(20, 20);
    EXPECT_THAT(pixel(10, 10), near(0, 0, 255));
    const auto light = pixel(21, 10);
    EXPECT_GT(light[2], 10);
    EXPECT_LT(light[0], 3);
}

TEST_F(Filters, GlowReachesBeyondTheObject) {
    display.resize(60, 40);
    const auto quad = show(std::make_shared<Quad>(20, 20, 0xFFFFFF), 10, 10);
    const struct {
        const char* name;
        std::shared_ptr<Filter> filter;
        bool glows;
    } rows[] = {
        {"glow", std::make_shared<GlowFilter>(0x00FF00, 1, 3), true},
        {"wide glow", std::make_shared<GlowFilter>(0x00FF00, 1, 8), true},
        {"colour only", std::make_shared<ColorFilter>(), false},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        quad->setFilter(row.filter);
        EXPECT_EQ(pixel(8, 20)[1] > 10, row.glows);
        EXPECT_THAT(pixel(10, 20), near(255, 255, 255));
        EXPECT_THAT(pixel(58, 20), near(0, 0, 0));
    }
}

TEST_F(Filters, AreDrawnOnceWhenTheyAreCached) {
    display.resize(60, 40);
    const auto glow = [] {
        const auto filter = std::make_shared<GlowFilter>(0x00FF00, 1, 3);
        filter->cached = true;
        return filter;
    };
    const auto quad = show(std::make_shared<Quad>(20, 20, 0xFF0000), 10, 10);
    quad->setFilter(glow());
    display.render();
    quad->resize(2, 20);
    quad->moveTo(30, 10);
    EXPECT_GT(pixel(51, 20)[1], 10) << "it has moved with the object, and is as large as before";
    EXPECT_THAT(pixel(15, 20), near(0, 0, 0));
    display.loseContext();
    EXPECT_THAT(pixel(51, 20), near(0, 0, 0));
    quad->resize(20, 20);
    quad->setFilter(glow());
    EXPECT_GT(pixel(51, 20)[1], 10);
}

}  // namespace platform
