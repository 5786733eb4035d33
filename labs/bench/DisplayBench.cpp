// Measures what a frame of the display costs the processor, in three scenes like those of the game.

#include <epoxy/gl.h>
#include <fmt/format.h>
#include <sys/resource.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <vector>

#include "platform/app/NativeStage.h"
#include "platform/display/Container.h"
#include "platform/display/Display.h"
#include "platform/display/Image.h"
#include "platform/text/Font.h"
#include "platform/text/Text.h"
#include "tests/platform/display/Context.h"

namespace platform {
namespace {

constexpr int WIDTH = 1136;
constexpr int HEIGHT = 640;
// Frames drawn before the clock starts, so that the first uploads don't count.
constexpr int WARM_UP = 5;
// Where the processor also fills the pixels, fewer frames have to do.
constexpr auto MOST_TIME = std::chrono::milliseconds(800);
using Clock = std::chrono::steady_clock;

// The atlas: discs of many colours, and below them the letters.
constexpr int ATLAS_SIDE = 2048;
// A row of the atlas holds 2048 / 128 = 16 cells, and above the letters there is room for 1920 /
// 128 = 15 rows.
constexpr int CELL = 128;
constexpr int LETTERS_TOP = 1920;
constexpr int LETTER_WIDTH = 16;
constexpr int LETTER_HEIGHT = 28;

// The sprites are squares cut from the atlas, so side may not exceed CELL. The number of frames is
// an upper limit, as MOST_TIME can end a scene sooner.
struct Scene {
    const char* name;
    int sprites;
    int side;
    bool turning;
    int texts;
    int frames;
};
// The first and the last scene differ only in their sixty texts, so the difference between their
// results is the price of the texts. The middle one has many small sprites that move but don't
// turn.
constexpr Scene SCENES[] = {
    {"A", 300, 90, true, 0, 400},
    {"B", 10000, 24, false, 0, 200},
    {"C", 300, 90, true, 60, 400},
};

Bitmap drawAtlas() {
    Bitmap atlas{ATLAS_SIDE, ATLAS_SIDE, Bytes(std::size_t(4) * ATLAS_SIDE * ATLAS_SIDE, '\xFF')};
    for (int y = 0; y < ATLAS_SIDE; ++y) {
        for (int x = 0; x < ATLAS_SIDE; ++x) {
            char* pixel = &atlas.pixels[std::size_t(4) * (y * ATLAS_SIDE + x)];
            if (y >= LETTERS_TOP) {
                // The letters stay white, as the bitmap was filled, and only their alpha is set,
                // in blocks of four pixels. Block column 2 and block row 1 add up to 3, which 3
                // divides, so that block is clear.
                const int stem = (x % LETTER_WIDTH) / 4 + (y - LETTERS_TOP) % LETTER_HEIGHT / 4;
                pixel[3] = stem % 3 ? '\xFF' : '\0';
                continue;
            }
            // The disc has its centre at 45, 45 of the cell and a radius of 45, so a part of 90 by
            // 90 just holds it. Its edge fades over one pixel: at a distance of 44.5 the alpha is
            // 127, and from 45 on it is 0.
            const double far = std::hypot(x % CELL - 45, y % CELL - 45);
            pixel[0] = static_cast<char>(x / CELL * 16);
            pixel[1] = static_cast<char>(y / CELL * 16);
            pixel[2] = static_cast<char>(x * 7 + y * 3);
            pixel[3] = static_cast<char>(std::clamp(45 - far, 0.0, 1.0) * 255);
        }
    }
    return atlas;
}

std::string describeLetters() {
    std::string xml = R"(<Font name="default" size="24" lineHeight="30" base="24">)";
    for (int code = 32; code < 127; ++code) {
        // Glyphs stand side by side in the order of their codes: 'A', code 65, is at 33 * 16 =
        // 528. The last ends at 1520, within the atlas. Here y is 0 because the font gets only the
        // part of the atlas from LETTERS_TOP down. The space has no picture but still advances.
        xml += fmt::format(R"(<Glyph code="{}" x="{}" y="0" width="{}" height="{}" offsetX="0" )"
                           R"(offsetY="1" advance="17"/>)",
                           code, (code - 32) * LETTER_WIDTH, code == 32 ? 0 : LETTER_WIDTH,
                           code == 32 ? 0 : LETTER_HEIGHT);
    }
    return xml + "</Font>";
}

// Adds the user and system time of the whole process, all threads included. Time spent merely
// waiting doesn't count.
double processorSeconds() {
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    const auto seconds = [](const timeval& t) {
        return double(t.tv_sec) + double(t.tv_usec) / 1e6;
    };
    return seconds(usage.ru_utime) + seconds(usage.ru_stime);
}

class Bench {
public:
    // The font needs the atlas, and the scenes need the root that start provides, so the order
    // matters.
    Bench() {
        atlas_ = *display_.makeTexture(drawAtlas());
        const auto letters = atlas_->part({0, LETTERS_TOP, ATLAS_SIDE, ATLAS_SIDE - LETTERS_TOP});
        fonts_.add("default", *BitmapFont::read(describeLetters(), letters));
        display_.start([] { return std::make_shared<Container>(); }, {});
        display_.frame(0);
    }

    void measure(const Scene& scene) {
        fill(scene);
        for (int frame = 0; frame < WARM_UP; ++frame) draw(scene, frame);
        const double begin = processorSeconds();
        const auto end = Clock::now() + MOST_TIME;
        int frames = 0;
        // The clock decides when to stop, but the processor time is what gets reported, divided by
        // the frames really drawn.
        while (frames < scene.frames && Clock::now() < end) {
            draw(scene, WARM_UP + frames++);
        }
        std::printf("scene=%s sprites=%d frames=%d cpu_ms_per_frame=%.3f\n", scene.name,
                    scene.sprites, frames, (processorSeconds() - begin) * 1000 / frames);
    }

private:
    struct Mover {
        std::shared_ptr<Image> image;
        double x, y;
    };

    void fill(const Scene& scene) {
        display_.root()->removeChildren(true);
        movers_.clear();
        texts_.clear();
        for (int i = 0; i < scene.sprites; ++i) {
            // Sprite 20 takes column 4 of row 1, at 512, 128. The remainder by 15 keeps the parts
            // clear of the letters, and after 240 sprites the discs repeat.
            const auto image = std::make_shared<Image>(
                atlas_->part({i % 16 * double(CELL), i / 16 % 15 * double(CELL), double(scene.side),
                              double(scene.side)}));
            // With the pivot in the middle a sprite turns on the spot.
            image->setPivot(scene.side / 2.0, scene.side / 2.0);
            display_.root()->addChild(image);
            // The large primes scatter the sprites the same way in each run: sprite 1 starts at
            // 1103.3, 409.6. With 10000 sprites the greatest product is about 1.05 billion, which
            // an int still holds.
            movers_.push_back({image, i * 7919 % WIDTH + 0.3, i * 104729 % HEIGHT + 0.6});
        }
        for (int i = 0; i < scene.texts; ++i) {
            texts_.push_back(
                std::make_shared<Text>(fonts_, TextFormat{.size = 24, .color = 0xFFFFFF}));
            texts_.back()->moveTo(i % 5 * 220 + 10, i / 5 * 50 + 10);
            display_.root()->addChild(texts_.back());
        }
    }

    void draw(const Scene& scene, int frame) {
        // The sprites drift up to the right for sixty frames and then jump back, so they stay near
        // their starting points however long the scene runs.
        const double way = frame % 60;
        for (const Mover& mover : movers_) {
            mover.image->moveTo(mover.x + way, mover.y - way);
            if (scene.turning) mover.image->setRotation(way * 0.05 + mover.x);
        }
        // The number changes with every frame, so no text can be kept from the frame before.
        for (const auto& text : texts_) text->setText("Gold " + std::to_string(1000 + frame));
        display_.frame(1.0 / 60);
        display_.render();
        glFinish();
    }

    // The order of these members matters: the context must exist before the display, and the
    // display before the fonts. They are destroyed in reverse.
    test::Context context_;
    MemoryStage native_{WIDTH, HEIGHT};
    Display display_{native_, {}};
    Fonts fonts_{display_};
    std::shared_ptr<Texture> atlas_;
    std::vector<Mover> movers_;
    std::vector<std::shared_ptr<Text>> texts_;
};

}  // namespace
}  // namespace platform

int main() {
    platform::Bench bench;
    for (const auto& scene : platform::SCENES) bench.measure(scene);
}
