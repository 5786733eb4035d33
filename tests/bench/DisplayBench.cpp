// Measures what a frame of the display costs the processor, in three scenes like those of the game.

#include <epoxy/gl.h>
#include <sys/resource.h>

#include <cmath>
#include <cstdio>
#include <functional>
#include <vector>

#include "display/Screen.h"
#include "platform/display/Image.h"

namespace platform {
namespace {

constexpr int WIDTH = 1136;
constexpr int HEIGHT = 640;
constexpr int ATLAS_SIDE = 2048;
// These frames are drawn before the time is taken, so that the cost of first use doesn't spoil the
// average.
constexpr int WARM_UP = 20;

/// Discs of one size with soft edges, one in each cell of the atlas.
Bitmap drawAtlas() {
    Bitmap atlas{ATLAS_SIDE, ATLAS_SIDE, Bytes(std::size_t(4) * ATLAS_SIDE * ATLAS_SIDE, '\0')};
    constexpr int CELL = 128;
    for (int y = 0; y < ATLAS_SIDE; ++y) {
        for (int x = 0; x < ATLAS_SIDE; ++x) {
            char* pixel = &atlas.pixels[std::size_t(4) * (y * ATLAS_SIDE + x)];
            // The disc's middle is at 45, 45 of its cell and its radius is 45, so it fits the 90
            // by 90 corner that the first scene cuts out.
            const double far = std::hypot(x % CELL - 45, y % CELL - 45);
            pixel[0] = static_cast<char>(x / CELL * 16);
            pixel[1] = static_cast<char>(y / CELL * 16);
            // The sum passes 255 and wraps around in the byte, which gives stripes.
            pixel[2] = static_cast<char>(x * 7 + y * 3);
            // The edge fades over one pixel: at a distance of 44 the alpha is 255, at 44.5 it is
            // 127, and from 45 on it is 0.
            pixel[3] = static_cast<char>(std::clamp(45 - far, 0.0, 1.0) * 255);
        }
    }
    return atlas;
}

// Adds the time spent in the program and in the kernel on its behalf, over all threads. Time spent
// waiting doesn't count.
double processorSeconds() {
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    const auto seconds = [](const timeval& t) { return t.tv_sec + t.tv_usec / 1e6; };
    return seconds(usage.ru_utime) + seconds(usage.ru_stime);
}

class Bench {
public:
    Bench() : display_(native_, {}) {
        atlas_ = *display_.makeTexture(drawAtlas());
        display_.start([] { return std::make_shared<Container>(); }, {});
        display_.frame(0);
    }

    // Fills the scene, draws the warm-up frames and then prints the average processor time of the
    // measured ones in milliseconds. The number of frames must not be zero, as it divides the sum.
    void measure(const char* scene, int sprites, int side, bool turning, int frames) {
        fill(sprites, side);
        const auto draw = [&](int frame) {
            move(frame, turning);
            display_.frame(1.0 / 60);
            display_.render();
            // Waits until the drawing is carried out, so that no work is left over for after the
            // clock is read.
            glFinish();
        };
        for (int frame = 0; frame < WARM_UP; ++frame) draw(frame);
        const double begin = processorSeconds();
        for (int frame = 0; frame < frames; ++frame) draw(frame);
        std::printf("scene=%s sprites=%d frames=%d cpu_ms_per_frame=%.4f\n", scene, sprites, frames,
                    (processorSeconds() - begin) * 1000 / frames);
    }

private:
    // Keeps the place where a sprite starts, since move() sets positions from there and doesn't
    // add to the last one.
    struct Mover {
        std::shared_ptr<Image> image;
        double x, y;
    };

    void fill(int count, int side) {
        display_.root()->removeChildren(true);
        movers_.clear();
        for (int i = 0; i < count; ++i) {
            const double cell = 128;
            // Walks the 16 by 16 cells row by row and starts again after 256. Sprite 299 takes
            // column 11 and row 2, at 1408, 256.
            const auto part =
                atlas_->part({i % 16 * cell, i / 16 % 16 * cell, double(side), double(side)});
            auto image = std::make_shared<Image>(part);
            image->setPivot(side / 2.0, side / 2.0);
            // The large factors scatter the sprites, but in the same way in each run. Sprite 1
            // lands at 1103.3, 409.6. With 10000 sprites the products still fit into an int.
            movers_.push_back({image, i * 7919 % WIDTH + 0.3, i * 104729 % HEIGHT + 0.6});
            display_.root()->addChild(std::move(image));
        }
    }

    void move(int frame, bool turning) {
        // Sprites drift up to 59 pixels to the right and upwards, then jump back to their start.
        const double way = frame % 60;
        for (const Mover& mover : movers_) {
            mover.image->moveTo(mover.x + way, mover.y - way);
            if (turning) mover.image->setRotation(way * 0.05 + mover.x);
        }
    }

    // Declared first, so that it exists before the display and the textures and outlives them.
    test::Context context_;
    MemoryStage native_{WIDTH, HEIGHT};
    Display display_;
    std::shared_ptr<Texture> atlas_;
    std::vector<Mover> movers_;
};

}  // namespace
}  // namespace platform

int main() {
    platform::Bench bench;
    // Few large sprites that turn stand against many small ones that merely move.
    bench.measure("A", 300, 90, true, 400);
    bench.measure("B", 10000, 24, false, 200);
}
