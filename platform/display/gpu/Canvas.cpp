#include "platform/display/gpu/Canvas.h"

#include <cmath>

#include "platform/display/DisplayObject.h"
#include "platform/display/Filter.h"
#include "platform/display/Rare.h"

namespace platform {
namespace {

// Below this nothing is seen of a colour.
constexpr float FAINTEST = 1.0F / 510;

std::uint32_t multiplied(std::uint32_t rgb, float alpha) {
    const float part = std::min(alpha, 1.0F);
    const auto channel = [&](int shift) {
        return static_cast<std::uint32_t>(static_cast<float>(rgb >> shift & 0xFF) * part + 0.5F);
    };
    return channel(16) | channel(8) << 8 | channel(0) << 16 |
           static_cast<std::uint32_t>(255 * part + 0.5F) << 24;
}

ColorMatrix toGpu(const std::array<float, 20>& rows) {
    ColorMatrix columns{};
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column)
            columns[column * 4 + row] = rows[row * 5 + column];
        columns[12 + row] = rows[row * 5 + 3] + rows[row * 5 + 4];
    }
    columns[15] = 1;
    return columns;
}

ColorMatrix operator*(const ColorMatrix& outer, const ColorMatrix& inner) {
    ColorMatrix product{};
    for (int column = 0; column < 4; ++column) {
        for (int row = 0; row < 4; ++row) {
            for (int i = 0; i < 4; ++i) {
                product[column * 4 + row] += outer[i * 4 + row] * inner[column * 4 + i];
            }
        }
    }
    return product;
}

int firstPixel(double edge) {
    return static_cast<int>(std::ceil(std::clamp(edge, -1e6, 1e6) - 0.5));
}

}  // namespace

void Canvas::begin(unsigned framebuffer, int width, int height) {
    passes_.assign(1, {framebuffer, width, height, {}});
    patches_.clear();
    colors_.clear();
    whole_ = {};
    whole_.clip = {0, 0, width, height};
    look_ = &whole_;
}

void Canvas::object(DisplayObject& child) {
    const float alpha = look_->alpha * static_cast<float>(child.alpha_);
    if (!child.visible_ || !(alpha >= FAINTEST)) return;
    const Look* outer = look_;
    Look look{outer->matrix * child.toParent(), alpha, outer->colors, outer->clip};
    look_ = &look;
    if (child.rare_) {
        special(child, look);
    } else {
        child.draw(*this);
    }
    look_ = outer;
}

void Canvas::special(DisplayObject& child, Look& look) {
    if (const auto& clip = child.rare_->clip) {
        const Rectangle r = boundsOf(look.matrix, *clip);
        look.clip = intersect(look.clip, {firstPixel(r.x), firstPixel(r.y),
                                          firstPixel(r.x + r.width), firstPixel(r.y + r.height)});
        if (look.clip.isEmpty()) return;
    }
    if (const auto* filter = dynamic_cast<const ColorFilter*>(child.rare_->filter.get())) {
        const ColorMatrix own = toGpu(filter->matrix());
        colors_.push_back(look.colors < 0 ? own : colors_[look.colors] * own);
        look.colors = static_cast<int>(colors_.size()) - 1;
    }
    child.draw(*this);
}

void Canvas::picture(const Texture& texture, std::uint32_t rgb, bool opaque) {
    const Rectangle target{texture.frame_.x, texture.frame_.y, texture.region_.width,
                           texture.region_.height};
    patch(*texture.gpu_, target, {texture.left_, texture.top_}, {texture.right_, texture.bottom_},
          rgb, opaque, true);
}

void Canvas::part(const Texture& texture, const Rectangle& part, const Rectangle& target,
                  std::uint32_t rgb) {
    const double perX = (texture.right_ - texture.left_) / texture.region_.width;
    const double perY = (texture.bottom_ - texture.top_) / texture.region_.height;
    const auto spot = [&](double x, double y) -> TexturePoint {
        return {static_cast<std::uint16_t>(texture.left_ + x * perX + 0.5),
                static_cast<std::uint16_t>(texture.top_ + y * perY + 0.5)};
    };
    patch(*texture.gpu_, target, spot(part.x, part.y),
          spot(part.x + part.width, part.y + part.height), rgb, false,
          part.width == target.width && part.height == target.height);
}

void Canvas::fill(const Rectangle& target, std::uint32_t rgb) {
    const TexturePoint white = white_.white();
    patch(white_, target, white, white, rgb, true, true);
}

void Canvas::patch(const GpuTexture& texture, const Rectangle& target, TexturePoint from,
                   TexturePoint to, std::uint32_t rgb, bool opaque, bool unscaled) {
    if (!texture.id()) return;
    const Matrix& m = look_->matrix;
    const Box& clip = look_->clip;
    const std::uint32_t color = multiplied(rgb, look_->alpha);
    const bool blended = !opaque || look_->alpha < 1;
    const Point a = m.apply({target.x, target.y});
    const Point b = m.apply({target.x + target.width, target.y});
    const Point c = m.apply({target.x + target.width, target.y + target.height});
    const Point d = m.apply({target.x, target.y + target.height});
    const auto [left, right] = std::minmax({a.x, b.x, c.x, d.x});
    const auto [top, bottom] = std::minmax({a.y, b.y, c.y, d.y});
    if (!(left < clip.right && right > clip.left && top < clip.bottom && bottom > clip.top)) return;
    const bool inside =
        left >= clip.left && right <= clip.right && top >= clip.top && bottom <= clip.bottom;
    const bool exact = unscaled && m.b == 0 && m.c == 0 && std::abs(m.a) == 1 &&
                       std::abs(m.d) == 1 && a.x == std::floor(a.x) && a.y == std::floor(a.y);
    const auto vertex = [&](Point p, std::uint16_t u, std::uint16_t v) -> Vertex {
        return {static_cast<float>(p.x), static_cast<float>(p.y), {u, v}, color};
    };
    add(texture,
        {vertex(a, from.u, from.v), vertex(b, to.u, from.v), vertex(c, to.u, to.v),
         vertex(d, from.u, to.v)},
        inside, blended,
        exact                  ? Sampling::NEAREST
        : texture.hasMipmaps() ? Sampling::MIPMAP
                               : Sampling::LINEAR);
}

void Canvas::add(const GpuTexture& texture, const Patch& patch, bool inside, bool blended,
                 Sampling sampling) {
    const Box whole{0, 0, pass().width, pass().height};
    const bool clipped = !inside && look_->clip != whole;
    const Brush brush{texture.id(), look_->colors, blended, clipped, clipped ? look_->clip : Box{}};
    auto& strokes = pass().strokes;
    if (strokes.empty() || strokes.back().brush != brush || strokes.back().sampling != sampling) {
        strokes.push_back({brush, sampling, static_cast<std::uint32_t>(patches_.size()), 0});
    }
    ++strokes.back().count;
    patches_.push_back(patch);
}

bool Canvas::sees(const Rectangle& target) const {
    const Rectangle r = boundsOf(look_->matrix, target);
    const Box& clip = look_->clip;
    return r.x < clip.right && r.x + r.width > clip.left && r.y < clip.bottom &&
           r.y + r.height > clip.top;
}

void Canvas::triangles(std::span<const PaintedCorner> corners,
                       std::span<const std::uint16_t> indices) {
    if (!white_.id()) return;
    const auto vertex = [&](std::uint16_t index) -> Vertex {
        const PaintedCorner& corner = corners[index];
        const Point p = look_->matrix.apply({corner.x, corner.y});
        return {static_cast<float>(p.x), static_cast<float>(p.y), white_.white(),
                multiplied(corner.rgb, look_->alpha * corner.alpha)};
    };
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
        const Vertex last = vertex(indices[i + 2]);
        add(white_, {vertex(indices[i]), vertex(indices[i + 1]), last, last}, false, true,
            Sampling::NEAREST);
    }
}

}  // namespace platform
