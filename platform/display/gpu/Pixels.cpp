/*
 * Turns a bitmap into what the GPU takes, strip by strip. Each pixel is read, multiplied by its
 * alpha, cut down to 16 bits where the format asks for it, and handed to the upload callback.
 * Opacity is noted on the way; the white spot is then looked for in the bitmap itself.
 */
#include "platform/display/gpu/Pixels.h"

#include <algorithm>
#include <cstdint>
#include <cstring>

namespace platform {
namespace {

constexpr std::uint32_t WHITE = 0xFFFFFFFF;

// Spreads the rounding of 16-bit colours over neighbouring pixels, so that soft gradients stay
// soft.
constexpr int DITHER[4][4] = {{0, 8, 2, 10}, {12, 4, 14, 6}, {3, 11, 1, 9}, {15, 7, 13, 5}};

// Red is in the lowest byte here, alpha in the highest.
std::uint32_t pixelAt(const Bitmap& bitmap, int x, int y) {
    std::uint32_t pixel;
    std::memcpy(&pixel, &bitmap.pixels[std::size_t(4) * (std::size_t(y) * bitmap.width + x)], 4);
    return pixel;
}

// Red and blue share one multiplication, each in a 16-bit lane that 255 * 254 + 128 can't
// overflow. Colour 200 with alpha 128 gives 25600 + 128 = 25728; with its upper byte 100 added
// that is 25828, and the shift leaves 100.
std::uint32_t multiplied(std::uint32_t pixel) {
    const std::uint32_t alpha = pixel >> 24;
    if (alpha == 255) return pixel;
    // Two colours at a time; this divides by 255 and rounds.
    const auto times = [alpha](std::uint32_t two) {
        const std::uint32_t product = two * alpha + 0x00800080;
        return (product + (product >> 8 & 0x00FF00FF)) >> 8 & 0x00FF00FF;
    };
    return times(pixel & 0x00FF00FF) | (times(pixel >> 8 & 0xFF) << 8) | alpha << 24;
}

/// `dither` is 0 to 15 sixteenths of a step; exact values stay exact.
unsigned reduce(std::uint32_t value, int bits, int dither) {
    // Value 100 is 12.16 in 5 bits: without dither the sum is 49727, which gives 12; from dither
    // 13 on it reaches 53040, which gives 13.
    const unsigned top = (1U << bits) - 1;
    return std::min(top, ((value & 0xFF) * top * 16 + dither * 255 + 127) / (255 * 16));
}

std::uint16_t reduced(std::uint32_t p, TextureFormat format, int dither) {
    // Alpha gets the same dither as the colours, so that no colour ends up above its alpha.
    const unsigned word = format == TextureFormat::BGR_PACKED
                              ? reduce(p, 5, dither) << 11 | reduce(p >> 8, 6, dither) << 5 |
                                    reduce(p >> 16, 5, dither)
                              : reduce(p, 4, dither) << 12 | reduce(p >> 8, 4, dither) << 8 |
                                    reduce(p >> 16, 4, dither) << 4 | reduce(p >> 24, 4, dither);
    return static_cast<std::uint16_t>(word);
}

bool isAmidWhite(const Bitmap& bitmap, int x, int y) {
    for (int i = 0; i < 9; ++i) {
        if (pixelAt(bitmap, x - 1 + i % 3, y - 1 + i / 3) != WHITE) return false;
    }
    return true;
}

}  // namespace

PackedPicture pack(const Bitmap& bitmap, TextureFormat format, const UploadRows& upload) {
    constexpr int PIXELS_AT_ONCE = 1 << 16;
    PackedPicture out;
    const bool wide = format == TextureFormat::BGRA;
    const std::size_t size = wide ? 4 : 2;
    // A width of 1000 gives strips of 65 rows; beyond 65536 it is still one row.
    const int most =
        std::clamp(PIXELS_AT_ONCE / std::max(bitmap.width, 1), 1, std::max(bitmap.height, 1));
    Bytes strip(size * bitmap.width * most, '\0');
    std::uint32_t all = WHITE;
    for (int first = 0; first < bitmap.height; first += most) {
        const int end = std::min(first + most, bitmap.height);
        char* target = strip.data();
        for (int y = first; y < end; ++y) {
            for (int x = 0; x < bitmap.width; ++x, target += size) {
                const std::uint32_t pixel = multiplied(pixelAt(bitmap, x, y));
                all &= pixel;
                if (wide) {
                    std::memcpy(target, &pixel, 4);
                } else {
                    // The pattern follows the picture's own coordinates, so it runs on unbroken
                    // from strip to strip.
                    const std::uint16_t word = reduced(pixel, format, DITHER[y & 3][x & 3]);
                    std::memcpy(target, &word, 2);
                }
            }
        }
        // The next strip overwrites these bytes, so they hold this one only until the callback
        // returns.
        upload(first, end - first, strip.data());
    }
    out.opaque = format == TextureFormat::BGR_PACKED || all >> 24 == 255;
    // Every third pixel is enough to find any patch of five by five.
    for (int y = 1; y + 1 < bitmap.height && out.white.x < 0; y += 3) {
        // A patch over columns 5 to 9 has possible middles at 6 to 8, and 7 is visited.
        for (int x = 1; x + 1 < bitmap.width && out.white.x < 0; x += 3) {
            if (pixelAt(bitmap, x, y) == WHITE && isAmidWhite(bitmap, x, y)) out.white = {x, y};
        }
    }
    return out;
}

}  // namespace platform
