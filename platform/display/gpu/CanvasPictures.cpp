// How a canvas turns pictures, areas and triangles into patches.

#include <cmath>

#include "platform/display/Texture.h"
#include "platform/display/gpu/Canvas.h"

namespace platform {
namespace {

// Pictures that are drawn smaller than this are read from smaller copies.
constexpr double SMALLER = 0.7;
constexpr std::uint32_t WHITE = 0xFFFFFFFF;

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

unsigned needsOf(std::uint32_t color, bool opaque) {
    if (color == WHITE) return opaque ? 0 : Need::BLENDING;
    return Need::TONE | (opaque && color >> 24 == 0xFF ? 0 : Need::BLENDING);
}

bool isWhole(double number) {
    return std::abs(number) < 1e6 && number == static_cast<double>(static_cast<int>(number));
}

// A picture that lies half a pixel off, as centred ones of odd sizes do, stays sharp half a pixel
// aside. Any other place between pixels is part of a movement, which has to look smooth.
inline bool align(Pair& place) {
    using Whole = int __attribute__((vector_size(8)));
    const Pair halves = place + place;
    const Whole whole = __builtin_convertvector(halves, Whole);
    if (!all(__builtin_convertvector(whole, Pair) == halves)) return false;
    place -= __builtin_convertvector(whole & 1, Pair) * 0.5;
    return true;
}

/// Shortens one side of a picture to what lies between `low` and `high`, here and in the texture.
void cut(double& a, double& b, std::uint16_t& u, std::uint16_t& v, double low, double high) {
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

inline void setUpright(Patch& patch, Four sides, TexturePoint from, TexturePoint to,
                       std::uint32_t color) {
    patch[0] = {sides[0], sides[1], from, color};
    patch[1] = {sides[2], sides[1], {to.u, from.v}, color};
    patch[2] = {sides[2], sides[3], to, color};
    patch[3] = {sides[0], sides[3], {from.u, to.v}, color};
}

}  // namespace

// The way of nearly every patch. A target is given by its corner and size.
inline void Canvas::paint(const Cutting& cutting, Pair corner, Pair size) {
    const Look& look = *look_;
    Pair place = look.place;
    unsigned needs = cutting.needs;
    if (!all(look.scale == Pair{1, 1}) || !align(place)) needs |= cutting.needsBetween;
    const Pair from = look.scale * corner + place;
    const Pair to = from + look.scale * size;
    const Four sides{float(from[0]), float(from[1]), float(to[0]), float(to[1])};
    if (!look.upright || !(needs & Need::BLENDING) ||
        !all(sides * Four{1, 1, -1, -1} >= look.clip->inner)) {
        return paintOther(cutting, {corner[0], corner[1], size[0], size[1]});
    }
    const float area = (sides[2] - sides[0]) * (sides[3] - sides[1]);
    setUpright(recording_.add({cutting.texture, look.style}, needs, area), sides, cutting.from,
               cutting.to, cutting.color);
}

void Canvas::picture(const Texture& texture, std::uint32_t rgb, bool opaque) {
    const GpuTexture& gpu = *texture.gpu_;
    const std::uint32_t color = colorOf(rgb, look_->alpha);
    lastTexture_ = gpu.id();
    lastWhite_ = gpu.white();
    unsigned needs = Need::PICTURE | needsOf(color, opaque || gpu.isOpaque());
    if (gpu.hasMipmaps()) {
        const Matrix m = look_->matrix();
        if (std::abs(m.a * m.d - m.b * m.c) < SMALLER * SMALLER) needs |= Need::SMALLER;
    }
    paint({gpu.id(),
           {texture.left_, texture.top_},
           {texture.right_, texture.bottom_},
           color,
           needs,
           Need::BETWEEN},
          Pair{texture.frame_.x, texture.frame_.y},
          Pair{texture.region_.width, texture.region_.height});
}

void Canvas::stamp(const Texture& texture, Point corner, double scale, std::uint32_t rgb) {
    const GpuTexture& gpu = *texture.gpu_;
    const std::uint32_t color = colorOf(rgb, look_->alpha);
    lastTexture_ = gpu.id();
    lastWhite_ = gpu.white();
    unsigned needs = Need::PICTURE | Need::BLENDING | needsOf(color, true);
    if (scale != 1 || !isWhole(corner.x) || !isWhole(corner.y)) needs |= Need::BETWEEN;
    if (gpu.hasMipmaps()) {
        const Matrix m = look_->matrix();
        const double area = std::abs(m.a * m.d - m.b * m.c) * scale * scale;
        if (area < SMALLER * SMALLER) needs |= Need::SMALLER;
    }
    paint({gpu.id(),
           {texture.left_, texture.top_},
           {texture.right_, texture.bottom_},
           color,
           needs,
           Need::BETWEEN},
          Pair{corner.x, corner.y}, Pair{texture.region_.width, texture.region_.height} * scale);
}

void Canvas::part(const Texture& texture, const Rectangle& part, const Rectangle& target,
                  std::uint32_t rgb) {
    const GpuTexture& gpu = *texture.gpu_;
    const std::uint32_t color = colorOf(rgb, look_->alpha);
    lastTexture_ = gpu.id();
    lastWhite_ = gpu.white();
    unsigned needs = Need::PICTURE | needsOf(color, gpu.isOpaque());
    if (gpu.hasMipmaps()) {
        const Matrix m = look_->matrix();
        const double shrunk = std::abs(m.a * m.d - m.b * m.c) * target.width * target.height;
        if (shrunk < SMALLER * SMALLER * part.width * part.height) needs |= Need::SMALLER;
    }
    if (part.width != target.width || part.height != target.height || !isWhole(target.x) ||
        !isWhole(target.y) || !isWhole(part.x) || !isWhole(part.y)) {
        needs |= Need::BETWEEN;
    }
    const double perX = 32768.0 / gpu.width();
    const double perY = 32768.0 / gpu.height();
    const double left = texture.left_ + part.x * perX + 0.5;
    const double top = texture.top_ + part.y * perY + 0.5;
    const auto spot = [](double x, double y) -> TexturePoint {
        return {static_cast<std::uint16_t>(x), static_cast<std::uint16_t>(y)};
    };
    paint({gpu.id(), spot(left, top), spot(left + part.width * perX, top + part.height * perY),
           color, needs, Need::BETWEEN},
          Pair{target.x, target.y}, Pair{target.width, target.height});
}

void Canvas::paintShot(unsigned texture, TexturePoint corner, const Rectangle& area,
                       bool unscaled) {
    const std::uint32_t color = colorOf(0xFFFFFF, look_->alpha);
    const unsigned needs = Need::PICTURE | needsOf(color, false) | (unscaled ? 0 : Need::BETWEEN);
    paint({texture, {0, 0}, corner, color, needs, Need::BETWEEN}, Pair{area.x, area.y},
          Pair{area.width, area.height});
}

void Canvas::fill(const Rectangle& target, std::uint32_t rgb) {
    const std::uint32_t color = colorOf(rgb, look_->alpha);
    const bool atHand = lastTexture_ && lastWhite_.u;
    const TexturePoint white = atHand ? lastWhite_ : white_.white();
    // The shader for areas, quicker than that for pictures, always takes the colour.
    paint({atHand ? lastTexture_ : white_.id(), white, white, color,
           needsOf(color, true) | Need::TONE, 0},
          Pair{target.x, target.y}, Pair{target.width, target.height});
}

// What is turned, mirrored or opaque, or crosses an edge. Cut here, it needs no clipping by the
// GPU, which could draw less at once.
void Canvas::paintOther(const Cutting& cutting, const Rectangle& target) {
    if (!cutting.texture) return;
    const Matrix m = look_->matrix();
    if (m.b != 0 || m.c != 0) return paintTurned(cutting, target);
    Pair place = look_->place;
    unsigned needs = cutting.needs;
    if (std::abs(m.a) != 1 || std::abs(m.d) != 1 || !align(place)) needs |= cutting.needsBetween;
    double left = m.a * target.x + place[0], right = left + m.a * target.width;
    double top = m.d * target.y + place[1], bottom = top + m.d * target.height;
    TexturePoint from = cutting.from;
    TexturePoint to = cutting.to;
    if (right < left) {
        std::swap(left, right);
        std::swap(from.u, to.u);
    }
    if (bottom < top) {
        std::swap(top, bottom);
        std::swap(from.v, to.v);
    }
    if (isOutside(left, top, right, bottom)) return;
    const Clip& clip = *look_->clip;
    cut(left, right, from.u, to.u, clip.left, clip.right);
    cut(top, bottom, from.v, to.v, clip.top, clip.bottom);
    const auto area = static_cast<float>((right - left) * (bottom - top));
    if (!(needs & Need::BLENDING) && area >= recording_.pass().area()) {
        recording_.cover();
        covered_ = true;
    }
    setUpright(recording_.add({cutting.texture, look_->style}, needs, area),
               Four{float(left), float(top), float(right), float(bottom)}, from, to, cutting.color);
}

void Canvas::paintTurned(const Cutting& cutting, const Rectangle& target) {
    const Matrix m = look_->matrix();
    const Point a = m.apply({target.x, target.y});
    const Point across{m.a * target.width, m.b * target.width};
    const Point down{m.c * target.height, m.d * target.height};
    const double left = a.x + std::min(across.x, 0.0) + std::min(down.x, 0.0);
    const double right = a.x + std::max(across.x, 0.0) + std::max(down.x, 0.0);
    const double top = a.y + std::min(across.y, 0.0) + std::min(down.y, 0.0);
    const double bottom = a.y + std::max(across.y, 0.0) + std::max(down.y, 0.0);
    if (isOutside(left, top, right, bottom)) return;

    const Clip& clip = *look_->clip;
    const bool inside =
        left >= clip.left && right <= clip.right && top >= clip.top && bottom <= clip.bottom;
    const unsigned style = clip.whole || inside ? look_->style : clippedStyle();
    const auto area = static_cast<float>(std::abs(across.x * down.y - across.y * down.x));
    const TexturePoint from = cutting.from;
    const TexturePoint to = cutting.to;
    const auto vertex = [&](double x, double y, std::uint16_t u, std::uint16_t v) -> Vertex {
        return {static_cast<float>(x), static_cast<float>(y), {u, v}, cutting.color};
    };
    Patch& patch =
        recording_.add({cutting.texture, style}, cutting.needs | cutting.needsBetween, area);
    patch[0] = vertex(a.x, a.y, from.u, from.v);
    patch[1] = vertex(a.x + across.x, a.y + across.y, to.u, from.v);
    patch[2] = vertex(a.x + across.x + down.x, a.y + across.y + down.y, to.u, to.v);
    patch[3] = vertex(a.x + down.x, a.y + down.y, from.u, to.v);
}

unsigned Canvas::clippedStyle() {
    const Clip& clip = *look_->clip;
    Style style = recording_.style(look_->style);
    style.clipped = true;
    style.clip = {int(clip.left), int(clip.top), int(clip.right), int(clip.bottom)};
    return recording_.keep(style);
}

void Canvas::triangles(std::span<const PaintedCorner> corners,
                       std::span<const std::uint16_t> indices) {
    const Brush brush{white_.id(), look_->clip->whole ? look_->style : clippedStyle()};
    const auto vertex = [&](std::uint16_t index) -> Vertex {
        const PaintedCorner& corner = corners[index];
        const Point p = look_->matrix().apply({corner.x, corner.y});
        return {static_cast<float>(p.x), static_cast<float>(p.y), white_.white(),
                multiply(corner.rgb, look_->alpha * corner.alpha)};
    };
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
        const Vertex last = vertex(indices[i + 2]);
        recording_.add(brush, Need::TONE | Need::BLENDING, 0) = {
            vertex(indices[i]), vertex(indices[i + 1]), last, last};
    }
}

}  // namespace platform
