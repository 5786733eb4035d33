#include "platform/display/gpu/Pixels.h"

#include <algorithm>
#include <cstdint>
#include <cstring>

namespace platform {
namespace {

// Spreads the rounding of 16-bit colours over neighbouring pixels, so that soft gradients stay
// soft.
constexpr int DITHER[4][4] = {{0, 8, 2, 10}, {12, 4, 14, 6}, {3, 11, 1, 9}, {15, 7, 13, 5}};

unsigned reduce(unsigned value, int bits, int dither) {
    // `dither` is 0 to 15 sixteenths of a step; exact values stay exact.
    const unsigned top = (1U << bits) - 1;
    return std::min(top, (value * top * 16 + dither * 255 + 127) / (255 * 16));
}

bool isWhite(const std::uint8_t* pixel) {
    std::uint32_t all;
    std::memcpy(&all, pixel, 4);
    return all == 0xFFFFFFFF;
}

}  // namespace

PackedPixels pack(const Bitmap& bitmap, TextureFormat format) {
    PackedPixels out;
    const int width = bitmap.width;
    const auto* source = reinterpret_cast<const std::uint8_t*>(bitmap.pixels.data());
    const bool wide = format == TextureFormat::BGRA;
    out.bytes.resize(std::size_t(wide ? 4 : 2) * width * bitmap.height);
    auto* bytes = reinterpret_cast<std::uint8_t*>(out.bytes.data());
    for (int y = 0; y < bitmap.height; ++y) {
        int whites = 0;
        for (int x = 0; x < width; ++x, source += 4) {
            const unsigned alpha = source[3];
            unsigned color[4];
            for (int i = 0; i < 3; ++i) color[i] = (source[i] * alpha + 127) / 255;
            color[3] = alpha;
            if (alpha != 255) out.opaque = false;
            whites = isWhite(source) ? whites + 1 : 0;
            if (whites >= 3 && y >= 2 && out.white.x < 0) {
                const std::uint8_t* above = source - std::size_t(4) * width;
                const std::uint8_t* top = above - std::size_t(4) * width;
                if (isWhite(above) && isWhite(above - 4) && isWhite(above - 8) && isWhite(top) &&
                    isWhite(top - 4) && isWhite(top - 8)) {
                    out.white = {x - 1, y - 1};
                }
            }
            if (wide) {
                for (int i = 0; i < 4; ++i) *bytes++ = static_cast<std::uint8_t>(color[i]);
                continue;
            }
            const int d = DITHER[y & 3][x & 3];
            const unsigned word = format == TextureFormat::BGR_PACKED
                                      ? reduce(color[0], 5, d) << 11 | reduce(color[1], 6, d) << 5 |
                                            reduce(color[2], 5, d)
                                      : reduce(color[0], 4, d) << 12 | reduce(color[1], 4, d) << 8 |
                                            reduce(color[2], 4, d) << 4 | reduce(color[3], 4, d);
            const auto packed = static_cast<std::uint16_t>(word);
            std::memcpy(bytes, &packed, 2);
            bytes += 2;
        }
    }
    if (format == TextureFormat::BGR_PACKED) out.opaque = true;
    return out;
}

}  // namespace platform
