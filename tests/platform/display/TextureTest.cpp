#include "platform/display/Atlas.h"
#include "platform/display/Image.h"
#include "platform/display/Texture.h"
#include "tests/platform/display/Screen.h"

namespace platform {

using Textures = test::Screen;
using test::letters;
using test::picture;

TEST_F(Textures, ComeBackAfterALostContext) {
    const auto restored = texture("rg"), empty = texture("ww"), disposed = texture("b");
    std::vector<std::string> told;
    Lifetime life;
    restored->onRestore([&] {
        told.push_back("restore");
        restored->upload(picture("rg"));
    });
    disposed->onRestore([&] { told.push_back("disposed"); });
    disposed->dispose();
    display.listen(DisplayLayerEvent::CONTEXT_CREATED, life, [&] { told.push_back("context"); });
    display.start([] { return std::make_shared<Container>(); }, {});
    display.frame(0);
    show(std::make_shared<Quad>(6, 4, 0x0000FF));
    show(std::make_shared<Image>(restored));
    show(std::make_shared<Image>(empty), 0, 1);
    show(std::make_shared<Image>(disposed), 0, 2);
    EXPECT_EQ(shown(), "rgbbbb/wwbbbb/bbbbbb/bbbbbb");
    display.loseContext();
    EXPECT_EQ(shown(), "rgbbbb/bbbbbb/bbbbbb/bbbbbb");
    EXPECT_EQ(told, (std::vector<std::string>{"context", "context", "restore"}));
}

TEST_F(Textures, SayWhenTheyCantBeMade) {
    const struct {
        const char* name;
        Bitmap bitmap;
    } rows[] = {
        {"empty", {0, 0, {}}},
        {"fewer pixels than it says", {2, 2, Bytes(15, '\0')}},
        {"negative", {-1, -1, Bytes(4, '\0')}},
        {"wider than any GPU can", {1 << 17, 1, Bytes(std::size_t(4) << 17, '\0')}},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        EXPECT_FALSE(display.makeTexture(row.bitmap));
    }
    EXPECT_EQ(shown(), "kkkkkk/kkkkkk/kkkkkk/kkkkkk");
}

TEST_F(Textures, KeepColoursAsWellAsTheirFormatCan) {
    display.resize(64, 16);
    Bitmap gradient{64, 16, {}};
    for (int i = 0; i < 64 * 16; ++i) {
        const auto light = static_cast<char>(i % 64 * 4);
        gradient.pixels += {light, static_cast<char>(255 - i % 64 * 4), '\x80', '\xFF'};
    }
    const struct {
        const char* name;
        TextureFormat format;
        double worst;  // of one pixel
        double mean;   // of 16 neighbours, over which the rounding is spread
    } rows[] = {
        {"32 bits", TextureFormat::BGRA, 0, 0},
        {"4444", TextureFormat::BGRA_PACKED, 17, 2},
        {"565", TextureFormat::BGR_PACKED, 9, 1.5},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        const auto image =
            show(std::make_shared<Image>(*display.makeTexture(gradient, {.format = row.format})));
        const Bitmap shot = display.screenshot();
        double worst = 0, worstMean = 0;
        for (int x = 0; x < 64; ++x) {
            double sum = 0;
            for (int y = 0; y < 16; ++y) {
                const auto at = std::size_t(4) * (y * 64 + x);
                const int error = static_cast<unsigned char>(shot.pixels[at]) -
                                  static_cast<unsigned char>(gradient.pixels[at]);
                worst = std::max(worst, std::abs(double(error)));
                sum += error;
            }
            worstMean = std::max(worstMean, std::abs(sum / 16));
        }
        EXPECT_LE(worst, row.worst);
        EXPECT_LE(worstMean, row.mean + row.worst / 2);
        image->removeFromParent();
    }
}

TEST_F(Textures, AreDrawnTogetherAsFarAsPossible) {
    display.resize(400, 200);
    const auto atlas = texture("wwwwwwww/wwwwwwww/wwwwwwww/rrrrrrrr");
    const auto other = texture("gg/gg");
    const auto add = [&](const std::shared_ptr<Texture>& from, double x) {
        return show(std::make_shared<Image>(from), x, 10);
    };
    const struct {
        const char* name;
        std::function<void()> build;
        int calls;
    } rows[] = {
        {"nothing", [] {}, 0},
        {"one atlas",
         [&] {
             for (int i = 0; i < 100; ++i) add(atlas->part({i % 4 * 1.0, 0, 3, 2}), i);
         },
         1},
        {"outside the screen", [&] { add(atlas, 500); }, 0},
        {"fully transparent", [&] { add(atlas, 5)->setAlpha(0.0001); }, 0},
        {"two textures in turn",
         [&] {
             for (int i = 0; i < 4; ++i) add(i % 2 ? other : atlas, i);
         },
         4},
        {"areas between pictures",
         [&] {
             for (int i = 0; i < 4; ++i) {
                 add(atlas, i);
                 show(std::make_shared<Quad>(3, 3, 0x123456));
             }
         },
         1},
        {"clips",
         [&] {
             for (int i = 0; i < 9; ++i) add(atlas, i)->setClip(Rectangle{1, 1, 2, 2});
         },
         1},
        {"small scaled pictures between others",
         [&] {
             for (int i = 0; i < 9; ++i) add(atlas, i)->setScale(1 + i % 2);
         },
         1},
        {"large areas have a quicker way",
         [&] {
             add(atlas, 0);
             show(std::make_shared<Quad>(300, 150, 0x123456));
             add(atlas, 0);
         },
         3},
        {"more than one call takes",
         [&] {
             for (int i = 0; i < 200; ++i) add(atlas, i);
         },
         2},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        display.stage()->removeChildren();
        row.build();
        display.render();
        EXPECT_EQ(display.statistics().drawCalls, row.calls);
    }
}

TEST(Bitmaps, AreReadFromPng) {
    const Bitmap bitmap = picture("rg.w/kbw.");
    const auto decoded = decodePicture(encodePng(bitmap));
    ASSERT_TRUE(decoded);
    EXPECT_EQ(letters(*decoded), "rg.w/kbw.");
}

TEST(Bitmaps, AreRefusedWhenTheyAreDamaged) {
    Bytes png = encodePng(picture("rgbw/rgbw"));
    Bytes huge = png, flipped = png;
    huge[16] = 1;  // the highest byte of the width
    flipped[png.size() / 2] ^= 1;
    const struct {
        const char* name;
        Bytes file;
    } rows[] = {
        {"empty", ""},
        {"no picture", "<html>404</html>"},
        {"cut off", png.substr(0, png.size() / 2)},
        {"only a signature", png.substr(0, 8)},
        {"a wrong bit", flipped},
        {"claims 16 million columns", huge},
        {"a GIF with a picture larger than itself",
         Bytes("GIF89a\1\0\1\0\0\0\0,\0\0\0\0\xFF\xFF\xFF\xFF\0\2\2D\1\0;", 30)},
        {"a JPEG without its end", "\xFF\xD8\xFF\xE0 and no more"},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        EXPECT_FALSE(decodePicture(row.file));
    }
}

TEST_F(Textures, HaveNamedParts) {
    const auto sheet = texture("rgbw/rgbw");
    const auto region = [](const std::string& name, const std::string& rest) {
        return "<Region name=\"" + name +
               "\" y=\"0\" height=\"2\" frameX=\"0\" frameY=\"0\" "
               "frameWidth=\"5\" frameHeight=\"5\" " +
               rest + "/>";
    };
    const auto atlas = Atlas::read("<Sheet>" + region("walk2", "x=\"1\" width=\"1\"") +
                                       region("walk1", "x=\"0\" width=\"1\"") +
                                       region("wall", "x=\"2\" width=\"2\"") + "</Sheet>",
                                   sheet);
    ASSERT_TRUE(atlas);
    EXPECT_EQ((*atlas)->startingWith("walk").at(1)->region().x, 1);
    EXPECT_EQ((*atlas)->find("wall")->width(), 5);
    EXPECT_EQ((*atlas)->find("wal"), nullptr);

    for (const auto& damaged :
         {std::string("<Sheet><Region"), "<Sheet>" + region("a", "x=\"0\"") + "</Sheet>",
          "<Sheet>" + region("a", "x=\"3\" width=\"2\"") + "</Sheet>",
          "<Sheet>" + region("a", "x=\"0\" width=\"wide\"") + "</Sheet>"}) {
        EXPECT_FALSE(Atlas::read(damaged, sheet)) << damaged;
    }
}

}  // namespace platform
