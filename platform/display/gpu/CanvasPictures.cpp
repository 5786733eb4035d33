// How a canvas turns pictures, areas and triangles into patches.

#include <bit>
#include <cmath>
#include <cstring>

#include "platform/display/Texture.h"
#include "platform/display/gpu/Canvas.h"

namespace platform {
namespace {

// Pictures that are drawn smaller than this are read from smaller copies.
constexpr double SMALLER = 0.7;
constexpr std::uint32_t WHITE = 0xFFFFFFFF;
constexpr std::uint32_t OPAQUE = 0xFF000000;  // colours from here on have full alpha

// Gives a colour multiplied by alpha, with red in the lowest byte and alpha in the highest.
// 0xFF8000 at 0.5 becomes 0x80004080: alpha 0x80, blue 0, green 0x40, red 0x80.
std::uint32_t multiply(std::uint32_t rgb, float alpha) {
    const float part = std::min(alpha, 1.0F);
    const auto channel = [&](std::uint32_t value) {
        return static_cast<std::uint32_t>(static_cast<float>(value & 0xFF) * part + 0.5F);
    };
    return channel(rgb >> 16) | channel(rgb >> 8) << 8 | channel(rgb) << 16 | channel(0xFF) << 24;
}

inline std::uint32_t colorOf(std::uint32_t rgb, float alpha) {
    return rgb == 0xFFFFFF && alpha >= 1 ? WHITE : multiply(rgb, alpha);
}

using Whole = int __attribute__((vector_size(8)));

// Converting to int and back drops the fraction, so only whole numbers come out equal.
inline bool isWhole(Pair numbers) {
    return all(__builtin_convertvector(__builtin_convertvector(numbers, Whole), Pair) == numbers);
}

// A picture that lies half a pixel off, as centred ones of odd sizes do, stays sharp half a pixel
// aside. Any other place between pixels is part of a movement, which has to look smooth.
inline bool align(Pair& place) {
    const Pair halves = place + place;
    if (!isWhole(halves)) return false;
    // The shift rounds down, below zero as well: 3.5 doubles to 7 and becomes 3, -0.5 becomes -1.
    // Whole places come back unchanged, and a refused place isn't touched.
    place = __builtin_convertvector(__builtin_convertvector(halves, Whole) >> 1, Pair);
    return true;
}

// What is scaled up and down again by the objects around it misses its pixels by a rounding error.
inline Pair withoutError(Pair value) {
    // 2.9999999 becomes 3, while 2.999 stays as it is. Both numbers must be close to whole ones,
    // or neither is changed.
    const Pair whole{std::round(value[0]), std::round(value[1])};
    return all(absolute(value - whole) < Pair{1e-6, 1e-6}) ? whole : value;
}

/// `first` and `second` are the places of two corners each, on the way round.
inline void set(Patch& patch, Four first, Four second, const TextureCorners& corners,
                std::uint32_t color) {
    // A vertex is 16 bytes: x, y, the place in the texture and the colour. The last two travel as
    // the bits of floats; they are only shuffled, never calculated with, so they arrive intact.
    const Four spots = std::bit_cast<Four>(corners);
    const auto tone = std::bit_cast<float>(color);
    const Four tones{tone, tone, tone, tone};
    const Four a = __builtin_shufflevector(spots, tones, 0, 4, 1, 5);
    const Four b = __builtin_shufflevector(spots, tones, 2, 6, 3, 7);
    const Four vertices[] = {__builtin_shufflevector(first, a, 0, 1, 4, 5),
                             __builtin_shufflevector(first, a, 2, 3, 6, 7),
                             __builtin_shufflevector(second, b, 0, 1, 4, 5),
                             __builtin_shufflevector(second, b, 2, 3, 6, 7)};
    std::memcpy(&patch, vertices, sizeof(patch));
}

/// `sides` are left, top, right and bottom.
inline void setUpright(Patch& patch, Four sides, const TextureCorners& corners,
                       std::uint32_t color) {
    set(patch, __builtin_shufflevector(sides, sides, 0, 1, 2, 1),
        __builtin_shufflevector(sides, sides, 2, 3, 0, 3), corners, color);
}

/// Shortens one side of a picture to what lies between `low` and `high`, here and in the texture.
void cut(double& a, double& b, std::uint16_t& u, std::uint16_t& v, double low, double high) {
    // Taken before either end moves, since both cuts measure from the old start. For a side from
    // 10 to 50 with u from 0 to 4000, a `low` of 20 gives u = 1000 and a `high` of 40 gives v =
    // 3000. A mirrored picture has v below u, and the negative scale handles that.
    const double start = a, origin = u, scale = (v - u) / (b - a);
    if (b > high) {
        v = static_cast<std::uint16_t>(origin + (high - start) * scale + 0.5);
        b = high;
    }
    if (a < low) {
        u = static_cast<std::uint16_t>(origin + (low - start) * scale + 0.5);
        a = low;
    }
}

}  // namespace

// The way of nearly every patch.
[[gnu::always_inline]] inline void Canvas::paint(const Cutting& cutting, Four target) {
    // Takes the short way only for upright pictures that blend and lie wholly within the clip. The
    // rest goes to paintOther, which starts again from the untouched target.
    const Look& look = *look_;
    if (!look.isUpright()) return paintOther(Cutting(cutting), target);
    Pair place = look.place;
    unsigned needs = cutting.needs;
    // `place` is aligned only if the look is unscaled; in a scaled one, half a pixel can't be told
    // from a movement.
    if (!look.isUnscaled() || !align(place)) needs |= cutting.needsBetween;
    const Four sides = twice(look.scale) * target + twice(place);
    // Right and bottom are negated, here as in `inner`, so one comparison tests four edges: a
    // right side at 790 within 800 passes as -790 >= -800. Opaque pictures leave here too, because
    // paintOther checks whether they cover everything.
    if (!(needs & Need::BLENDING) || !all(sides * Four{1, 1, -1, -1} >= look.clip->inner)) {
        return paintOther(Cutting(cutting), target);
    }
    setUpright(recording_.add({cutting.texture, look.style}, needs, sides), sides, cutting.corners,
               cutting.color);
}

/// What a picture needs that is drawn at this scale in the units of the object.
inline unsigned Canvas::needsFor(const GpuTexture& texture, std::uint32_t color,
                                 double scale) const {
    unsigned needs = Need::PICTURE;
    if (color != WHITE) needs |= Need::TONE;
    if (!texture.isOpaque() || color < OPAQUE) needs |= Need::BLENDING;
    if (texture.hasMipmaps()) {
        const Matrix m = look_->matrix();
        // Compares areas, which saves a root and holds for turned objects as well. At half size,
        // 0.25 is below 0.49 and the smaller copies are read; at 0.8, 0.64 is not.
        if (std::abs(m.a * m.d - m.b * m.c) * scale * scale < SMALLER * SMALLER) {
            needs |= Need::SMALLER;
        }
    }
    return needs;
}

void Canvas::picture(const Texture& texture, std::uint32_t rgb, bool opaque) {
    const GpuTexture& gpu = *texture.gpu_;
    if (!gpu.id()) return;  // disposed of
    // Remembered for fill, which can then take its white from the same texture as the picture
    // before it.
    lastWhite_ = gpu.white();
    const std::uint32_t color = colorOf(rgb, look_->alpha);
    unsigned needs = needsFor(gpu, color, 1);
    // The caller's word that the picture is opaque counts only while the look doesn't make it
    // translucent.
    if (opaque && color >= OPAQUE) needs &= ~Need::BLENDING;
    paint({gpu.id(), texture.corners_, color, needs, Need::BETWEEN},
          std::bit_cast<Four>(texture.sides_));
}

// Draws many pictures at one scale and in one colour. What a texture needs is worked out again
// only when the texture differs from that of the stamp before, so stamps sorted by texture cost
// least.
void Canvas::stamp(std::span<const Stamp> stamps, double scale, std::uint32_t rgb) {
    const std::uint32_t color = colorOf(rgb, look_->alpha);
    const auto size = static_cast<float>(scale);
    const GpuTexture* gpu = nullptr;
    unsigned needs = 0;
    for (const Stamp& stamp : stamps) {
        const Texture& texture = *stamp.texture;
        if (!texture.gpu_->id()) continue;
        if (texture.gpu_.get() != gpu) {
            gpu = texture.gpu_.get();
            lastWhite_ = gpu->white();
            needs = needsFor(*gpu, color, scale) | (scale == 1 ? 0 : Need::BETWEEN);
        }
        const Pair place{stamp.place.x, stamp.place.y};
        // At a scale of 1 only the stamps that lie between pixels need this. At other scales
        // `needs` has it already.
        const unsigned between = scale == 1 && !isWhole(place) ? Need::BETWEEN : 0;
        paint({gpu->id(), texture.corners_, color, needs | between, Need::BETWEEN},
              std::bit_cast<Four>(texture.sides_) * size + twice(place));
    }
}

void Canvas::part(const Texture& texture, const Rectangle& part, const Rectangle& target,
                  std::uint32_t rgb) {
    const GpuTexture& gpu = *texture.gpu_;
    if (!gpu.id()) return;
    lastWhite_ = gpu.white();
    const std::uint32_t color = colorOf(rgb, look_->alpha);
    const Pair size{target.width, target.height};
    // One scale for both directions, by area: a part of 32 by 32 drawn at 16 by 16 gives 0.5. It
    // serves only to choose the smaller copies.
    const double scale =
        std::sqrt(std::abs(target.width * target.height / (part.width * part.height)));
    unsigned needs = needsFor(gpu, color, scale);
    // Pixels meet pixels only if the size is unchanged and both places are whole; otherwise the
    // texture is read between them.
    if (!all(size == Pair{part.width, part.height}) || !isWhole(Pair{target.x, target.y}) ||
        !isWhole(Pair{part.x, part.y})) {
        needs |= Need::BETWEEN;
    }
    const Rectangle& region = texture.region_;
    // `part` counts from the corner of this texture's region, not from that of the whole picture
    // on the GPU.
    const TextureCorners corners =
        gpu.cornersOf({region.x + part.x, region.y + part.y, part.width, part.height});
    const Pair place{target.x, target.y};
    paint({gpu.id(), corners, color, needs, Need::BETWEEN}, join(place, place + size));
}

void Canvas::paintShot(const GpuTexture& texture, const Rectangle& part, const Box& target) {
    const std::uint32_t color = colorOf(0xFFFFFF, look_->alpha);
    // A shot at a resolution below 1 has fewer pixels than its place and is stretched, so it is
    // read between pixels.
    const bool unscaled = part.width == target.width() && part.height == target.height();
    paint({texture.id(), texture.cornersOf(part), color,
           needsFor(texture, color, 1) | (unscaled ? 0 : Need::BETWEEN), Need::BETWEEN},
          Four{float(target.left), float(target.top), float(target.right), float(target.bottom)});
}

void Canvas::fill(const Rectangle& target, std::uint32_t rgb) {
    // A u of 0 means that the last picture had no white spot; the canvas's own white texture
    // serves then. All corners share one point, so the area has an even colour at any size.
    const WhiteSpot& white = lastWhite_.place.u ? lastWhite_ : white_.white();
    const TextureCorners corners{white.place, white.place, white.place, white.place};
    const std::uint32_t color = colorOf(rgb, look_->alpha);
    // The shader for areas, quicker than that for pictures, always takes the colour.
    paint({white.texture, corners, color, Need::TONE | (color < OPAQUE ? Need::BLENDING : 0), 0},
          join(Pair{target.x, target.y}, Pair{target.x + target.width, target.y + target.height}));
}

// What is turned, mirrored or opaque, or crosses an edge. Cut here, it needs no clipping by the
// GPU, which could draw less at once.
void Canvas::paintOther(const Cutting& cutting, Four target) {
    const Look& look = *look_;
    // A look that is only mirrored isn't upright either but has no b or c, so it stays here and
    // can be cut like the others.
    if (!look.isUpright() && (look.b != 0 || look.c != 0)) return paintTurned(cutting, target);
    unsigned needs = cutting.needs;
    const Pair scale = withoutError(look.scale);
    Pair place = withoutError(look.place);
    if (!all(absolute(scale) == Pair{1, 1}) || !align(place)) needs |= cutting.needsBetween;
    double left = scale[0] * target[0] + place[0], right = scale[0] * target[2] + place[0];
    double top = scale[1] * target[1] + place[1], bottom = scale[1] * target[3] + place[1];
    TextureCorners corners = cutting.corners;
    // Mirrored: a scale of -1 at place 100 turns 0 to 40 into 100 to 60. The sides are swapped to
    // 60 and 100, and the texture corners with them, so the picture still appears mirrored. cut
    // relies on this order.
    if (right < left) {
        std::swap(left, right);
        std::swap(corners[0], corners[1]);
        std::swap(corners[2], corners[3]);
    }
    if (bottom < top) {
        std::swap(top, bottom);
        std::swap(corners[0], corners[3]);
        std::swap(corners[1], corners[2]);
    }
    if (isOutside(left, top, right, bottom)) return;
    const Clip& clip = *look.clip;
    // Cuts by two opposite corners only, then builds the other two from them. This holds because
    // the picture is an upright rectangle in its texture too.
    cut(left, right, corners[0].u, corners[2].u, clip.left, clip.right);
    cut(top, bottom, corners[0].v, corners[2].v, clip.top, clip.bottom);
    corners[1] = {corners[2].u, corners[0].v};
    corners[3] = {corners[0].u, corners[2].v};
    const Four sides{float(left), float(top), float(right), float(bottom)};
    // The sides are already cut to the clip, so an opaque picture this large leaves nothing of
    // what was drawn before. The recording is told before the patch is added, as the patch itself
    // has to stay.
    if (!(needs & Need::BLENDING) && areaOf(sides) >= recording_.pass().area()) {
        recording_.cover();
        covered_ = true;
    }
    setUpright(recording_.add({cutting.texture, look.style}, needs, sides), sides, corners,
               cutting.color);
}

void Canvas::paintTurned(const Cutting& cutting, Four target) {
    const Look& look = *look_;
    const Pair corner{target[0], target[1]};
    // The object's matrix applied to the first corner. `across` and `down` are the two edges after
    // turning, and adding them to it gives the other corners.
    const Pair from = look.scale * corner + Pair{look.c, look.b} * swapped(corner) + look.place;
    const Pair across = Pair{look.scale[0], look.b} * double(target[2] - target[0]);
    const Pair down = Pair{look.c, look.scale[1]} * double(target[3] - target[1]);
    const Pair middle = from + (across + down) * 0.5;
    // Half the size of the upright box around the turned picture. A square of 10 turned by 45
    // degrees has edges of (7.07, 7.07) and (-7.07, 7.07), which gives a box 14.14 wide.
    const Pair reach = (absolute(across) + absolute(down)) * 0.5;
    const Four sides = join(middle - reach, middle + reach);
    unsigned style = look.style;
    if (!all(sides * Four{1, 1, -1, -1} >= look.clip->inner)) {
        if (isOutside(sides[0], sides[1], sides[2], sides[3])) return;
        // A turned picture can't be cut by its sides, so the clip goes into the style, unless the
        // clip is whole and there is nothing to cut.
        if (!look.clip->whole) style = clippedStyle();
    }
    set(recording_.add({cutting.texture, style}, cutting.needs | cutting.needsBetween, sides),
        join(from, from + across), join(from + across + down, from + down), cutting.corners,
        cutting.color);
}

// Copies the current style and adds the clip to the copy, so that pictures inside the clip go on
// with the plain one.
unsigned Canvas::clippedStyle() {
    const Clip& clip = *look_->clip;
    Style style = recording_.style(look_->style);
    style.clipped = true;
    style.clip = {int(clip.left), int(clip.top), int(clip.right), int(clip.bottom)};
    return recording_.keep(style);
}

// Draws each three indices as one triangle in a plain colour per corner. The indices aren't
// checked and must lie within `corners`. One or two left over at the end are ignored: seven make
// two triangles.
void Canvas::triangles(std::span<const PaintedCorner> corners,
                       std::span<const std::uint16_t> indices) {
    const Brush brush{white_.id(), look_->clip->whole ? look_->style : clippedStyle()};
    const auto vertex = [&](std::uint16_t index) -> Vertex {
        const PaintedCorner& corner = corners[index];
        const Point p = look_->matrix().apply({corner.x, corner.y});
        return {static_cast<float>(p.x), static_cast<float>(p.y), white_.white().place,
                multiply(corner.rgb, look_->alpha * corner.alpha)};
    };
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
        // A patch has four corners, so the last one is used twice and the second half of the patch
        // has no area.
        const Vertex last = vertex(indices[i + 2]);
        recording_.add(brush, Need::TONE | Need::BLENDING, Four{}) = {
            vertex(indices[i]), vertex(indices[i + 1]), last, last};
    }
}

}  // namespace platform
