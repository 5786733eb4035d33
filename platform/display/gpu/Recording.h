#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <vector>

#include "platform/display/gpu/GpuTexture.h"

namespace platform {

/// Whole pixels of a render target, from the top left corner.
struct Box {
    int left = 0, top = 0, right = 0, bottom = 0;

    int width() const { return right - left; }
    int height() const { return bottom - top; }
    bool isEmpty() const { return left >= right || top >= bottom; }
    bool operator==(const Box&) const = default;
};

inline Box intersect(const Box& a, const Box& b) {
    return {std::max(a.left, b.left), std::max(a.top, b.top), std::min(a.right, b.right),
            std::min(a.bottom, b.bottom)};
}

/// A corner as the GPU reads it: a pixel of the target, a place in the texture, and the colour
/// (red in the lowest byte), multiplied by alpha, that multiplies the picture's.
struct Vertex {
    float x, y;
    TexturePoint spot;
    std::uint32_t color;
};

/// Four corners on the way round.
using Patch = std::array<Vertex, 4>;
static_assert(sizeof(Patch) == 64);

/// How pixels are found between those of the picture, from the quickest to the slowest. A slower
/// one gives the same where a quicker one would do.
enum class Sampling : std::uint8_t { NEAREST, LINEAR, MIPMAP };

/// Multiplies (red, green, blue, alpha), column by column.
using ColorMatrix = std::array<float, 16>;

/// What must be the same for patches that are drawn at once.
struct Brush {
    unsigned texture = 0;
    int colors = -1;  // index of a colour matrix
    bool blended = true;
    bool clipped = false;
    Box clip;

    bool operator==(const Brush&) const = default;
};

struct Stroke {
    Brush brush;
    Sampling sampling = Sampling::NEAREST;
    std::uint32_t first = 0;
    std::uint32_t count = 0;
};

/// The strokes that fill one render target; 0 is the screen.
struct Pass {
    unsigned framebuffer = 0;
    int width = 0;
    int height = 0;
    std::vector<Stroke> strokes;
};

}  // namespace platform
