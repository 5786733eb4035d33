// How a canvas draws objects with filters. Colours are changed while each picture inside is drawn,
// which comes to the same as changing the finished object. Blur and glow need the object drawn
// beforehand.

#include <cmath>

#include "platform/display/DisplayObject.h"
#include "platform/display/Filter.h"
#include "platform/display/Rare.h"
#include "platform/display/gpu/Canvas.h"
#include "platform/display/gpu/RenderTarget.h"

namespace platform {

/// A drawn object with its filter, to be drawn again as it is.
struct FilteredPicture {
    std::shared_ptr<RenderTarget> target;
    Box place;  // where the object lay, on the pixels of the canvas
    double resolution;
    Matrix matrix;  // the object's at that time
    int version = 0;

    // Rounded up, so that a place 101 pixels wide at a resolution of 0.5 gets 51 pixels and loses
    // no edge.
    int width() const { return static_cast<int>(std::ceil(place.width() * resolution)); }
    int height() const { return static_cast<int>(std::ceil(place.height() * resolution)); }
};

namespace {

// Wider blurs are drawn at a lower resolution.
constexpr double WIDEST = 4;
// In pixels of the canvas, for the longer side. Above it, shoot cuts even a picture that is to be
// kept down to what the clip shows.
constexpr int LARGEST_KEPT = 2048;

// Rewrites rows of five numbers as a 4 by 4 matrix stored column by column: rows[1] goes to
// columns[4], rows[5] to columns[1]. The fourth row of the filter is not read.
Settings toGpu(const std::array<float, 20>& rows) {
    Settings columns{};
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            columns[column * 4 + row] = rows[row * 5 + column];
        }
        // Full light is as much as alpha, since colours are multiplied by it.
        columns[12 + row] = rows[row * 5 + 3] + rows[row * 5 + 4];
    }
    // The bottom row is 0, 0, 0, 1, so the matrix hands alpha on unchanged.
    columns[15] = 1;
    return columns;
}

/// A colour in full light.
Settings toSettings(std::uint32_t rgb) {
    Settings settings{};
    for (int i = 0; i < 3; ++i) settings[i] = float(rgb >> (16 - 8 * i) & 0xFF) / 255;
    settings[3] = 1;
    return settings;
}

// Matrix product in which `inner` acts on the colour first and `outer` on its result, so the
// arguments can't be swapped. A lone colour in the first four numbers works as `inner` too: its
// other columns are zero and stay so.
Settings combine(const Settings& outer, const Settings& inner) {
    Settings product{};
    for (int column = 0; column < 4; ++column) {
        for (int row = 0; row < 4; ++row) {
            for (int i = 0; i < 4; ++i) {
                product[column * 4 + row] += outer[i * 4 + row] * inner[column * 4 + i];
            }
        }
    }
    return product;
}

/// A bell curve of this width for the blurring shader: the step, the weight of the middle, then six
/// pairs of a distance and the weight on both sides. Each pair reads two pixels at once, from a
/// place between them.
Settings bell(double sigma, double stepX, double stepY) {
    const auto height = [&](int x) { return std::exp(-x * x / (2 * sigma * sigma)); };
    double sum = 1;
    // Adds up all 25 pixels from -12 to 12. Dividing by this sum keeps the brightness of an even
    // area.
    for (int x = 1; x <= 12; ++x) sum += 2 * height(x);
    Settings settings{float(stepX), float(stepY), float(1 / sum), 0};
    for (int pair = 0; pair < 6; ++pair) {
        const double near = height(2 * pair + 1), far = height(2 * pair + 2);
        const double weight = near + far;
        // The place leans towards the nearer, heavier pixel. For a sigma of 1, near is 0.607 and
        // far 0.135, so the first pair is read at 1.18 with a weight of 0.742 / 2.507 = 0.296.
        // With a tiny sigma both heights underflow to 0, and the check avoids 0 / 0.
        settings[4 + 2 * pair] = float(2 * pair + 1 + (weight > 0 ? far / weight : 0));
        settings[5 + 2 * pair] = float(weight / sum);
    }
    return settings;
}

// Compares sizes by the root of the change in area, which moving and turning leave at 1. An object
// grown to double its size gives 2 and has to be blurred anew.
bool isAlike(const Matrix& relative) {
    const double size = std::sqrt(std::abs(relative.a * relative.d - relative.b * relative.c));
    return size > 0.7 && size < 1.5;
}

}  // namespace

bool Canvas::hasOldFilters() const {
    for (const auto& [filter, version] : filters_) {
        if (filter->version() != version) return true;
    }
    return false;
}

// Expects a child that has `rare_`. Recolouring needs no target of its own. A flat filter needs
// one only when the look is translucent: the parts are then drawn together at full alpha and faded
// once, so they don't show through each other.
void Canvas::special(DisplayObject& child, Look& look) {
    const auto& filter = child.rare_->filter;
    if (!filter) return clipped(child, look);
    // Noted before anything is drawn, even if the object turns out to be invisible, for
    // hasOldFilters to compare later.
    filters_.emplace_back(filter, filter->version());
    if (const auto* color = dynamic_cast<const ColorFilter*>(filter.get())) {
        recolored(child, look, *color);
    } else if (const auto* glow = dynamic_cast<const GlowFilter*>(filter.get())) {
        glowing(child, look, *glow);
    } else if (const auto* flat = dynamic_cast<const FlatFilter*>(filter.get());
               flat && look.alpha < 1) {
        if (const Shot shot = shoot(child, 0, 1, false)) show(*shot, veiled(look, *flat));
    } else {
        clipped(child, look);
    }
}

// Changes the caller's look, so that everything drawn inside takes the style. Within another
// recolouring the two matrices become one, the child's own acting first.
void Canvas::recolored(DisplayObject& child, Look& look, const ColorFilter& filter) {
    const Style& outer = recording_.style(look.style);
    const Settings own = toGpu(filter.matrix());
    const bool more = outer.shader == Shader::RECOLORING;
    look.style = recording_.keep({Shader::RECOLORING, more ? combine(outer.settings, own) : own});
    clipped(child, look);
}

// Without a `whole` colour the look fades the shot by its alpha as usual. With one, the alpha
// moves into the settings and the look's own becomes 1, so it isn't applied to the vertices as
// well.
Canvas::Look Canvas::veiled(Look look, const FlatFilter& filter) {
    if (!filter.whole) return look;
    Settings settings = toSettings(*filter.whole);
    settings[3] = static_cast<float>(look.alpha);
    look.style = recording_.keep({Shader::VEILING, settings});
    look.alpha = 1;
    return look;
}

// The glow is drawn first and so lies beneath the object. If there is nothing to blur or no target
// for it, the object is still drawn.
void Canvas::glowing(DisplayObject& child, Look& look, const GlowFilter& filter) {
    if (const Shot shot = blur(child, filter)) {
        Settings light = toSettings(filter.rgb);
        const Style& outer = recording_.style(look.style);
        if (outer.shader == Shader::RECOLORING) light = combine(outer.settings, light);
        // Set only after combine, which needs the 1 from toSettings here to count the matrix's
        // last column in full.
        light[3] = static_cast<float>(filter.alpha);
        Look around = look;
        around.style = recording_.keep({Shader::GLOWING, light});
        show(*shot, around);
    }
    clipped(child, look);
}

// Uses the kept picture again only if its target still exists, the filter has the same version and
// the object has about the same size. Otherwise it draws the object and blurs it in two passes.
Canvas::Shot Canvas::blur(DisplayObject& child, const GlowFilter& filter) {
    auto& kept = child.rare_->filtered;
    if (filter.cached && kept && !kept->target->isLost() && kept->version == filter.version() &&
        isAlike(look_->matrix() * kept->matrix.inverse())) {
        used_.push_back(kept->target);
        return kept;
    }
    // Keeps the blur within 4 pixels of the target, since the shader reaches 12, three times as
    // far. A blur of 10 gives a resolution of 0.4; a blur of 0 divides to infinity and leaves the
    // other limits.
    const double resolution = std::min({1.0, filter.resolution, WIDEST / filter.blur});
    Shot shot = shoot(child, 3 * filter.blur + 1, resolution, filter.cached);
    if (!shot) return nullptr;
    const auto between = targets_.take(shot->width(), shot->height());
    if (!between) return nullptr;
    used_.push_back(between);
    // Across into the second target, then down and back into the first, so the result ends up
    // where `shot` points.
    smear(*shot->target, *between, shot, filter.blur * resolution, 0);
    smear(*between, *shot->target, shot, 0, filter.blur * resolution);
    shot->version = filter.version();
    kept = filter.cached ? shot : nullptr;
    return shot;
}

// Draws the child without the look's alpha and style, which are applied when the shot is shown.
// Null means that there is nothing to see or no target to be had.
Canvas::Shot Canvas::shoot(DisplayObject& child, double margin, double resolution, bool whole) {
    const Rectangle r = boundsOf(look_->matrix(), child.shownBounds());
    // Written as a negation so that NaN is refused too. The limits keep the conversions to int
    // below in range.
    if (!(r.width > 0 && r.height > 0 && std::abs(r.x) < 1e6 && std::abs(r.y) < 1e6))
        return nullptr;
    const auto grown = [&](double left, double top, double right, double bottom) -> Box {
        return {int(std::floor(left - margin)), int(std::floor(top - margin)),
                int(std::ceil(right + margin)), int(std::ceil(bottom + margin))};
    };
    Box place = grown(r.x, r.y, std::min(r.x + r.width, 1e6), std::min(r.y + r.height, 1e6));
    if (!whole || std::max(place.width(), place.height()) > LARGEST_KEPT) {
        // What lies outside the clip by up to the margin can still blur into view, so the clip
        // grows by it as well.
        const Clip& seen = *look_->clip;
        place = intersect(place, grown(seen.left, seen.top, seen.right, seen.bottom));
    }
    if (place.isEmpty()) return nullptr;

    const auto shot = std::make_shared<FilteredPicture>(
        FilteredPicture{nullptr, place, resolution, look_->matrix()});
    const int width = shot->width(), height = shot->height();
    shot->target = targets_.take(width, height);
    if (!shot->target) return nullptr;
    used_.push_back(shot->target);

    // Moves the corner of the place to 0 and then counts in target pixels: with left at 100 and a
    // resolution of 0.5, 120 on the canvas becomes 10.
    const Matrix toTarget{
        resolution, 0, 0, resolution, -place.left * resolution, -place.top * resolution};
    const Clip clip{0, 0, double(width), double(height), true};
    Look look;
    look.setMatrix(toTarget * look_->matrix());
    look.alpha = 1;
    look.style = 0;
    look.clip = &clip;
    // An opaque picture may cover this small target and set `covered_`, which says nothing about
    // the canvas around it.
    const bool covered = covered_;
    const Look* before = std::exchange(look_, &look);
    recording_.beginPass(shot->target->framebuffer(), width, height);
    clipped(child, look);
    recording_.endPass();
    // `look` and `clip` end with this function, so the pointer has to go back before the return.
    look_ = before;
    covered_ = covered;
    return shot;
}

void Canvas::smear(const RenderTarget& from, const RenderTarget& to, const Shot& shot, double x,
                   double y) {
    const auto width = float(shot->width()), height = float(shot->height());
    const GpuTexture& texture = *from.texture();
    // One of the steps is 0, which makes the blur run in a single direction. The least sigma of
    // 0.01 puts all the weight on the middle, so a blur of 0 copies the picture.
    const Settings settings = bell(std::max({x, y, 0.01}), x > 0 ? 1.0 / texture.width() : 0,
                                   y > 0 ? 1.0 / texture.height() : 0);
    recording_.beginPass(to.framebuffer(), shot->width(), shot->height());
    Patch& patch = recording_.add({texture.id(), recording_.keep({Shader::BLURRING, settings})},
                                  Need::PICTURE | Need::BETWEEN, Four{});
    const TextureCorners corners = texture.cornersOf({0, 0, width, height});
    patch = {{{0, 0, corners[0], ~0U},
              {width, 0, corners[1], ~0U},
              {width, height, corners[2], ~0U},
              {0, height, corners[3], ~0U}}};
    recording_.endPass();
}

void Canvas::show(const FilteredPicture& shot, Look look) {
    // What was drawn a moment ago lies as it is; what was kept has moved with its object.
    const Matrix now = look.matrix();
    // The place is in canvas pixels of the time of the shot, so the old matrix is undone before
    // the new one applies: an object that went from 100 to 130 moves its shot by 30. Equal
    // matrices skip the calculation and its rounding errors, which would blur the pixels.
    look.setMatrix(now == shot.matrix ? Matrix{} : now * shot.matrix.inverse());
    const Look* before = std::exchange(look_, &look);
    paintShot(*shot.target->texture(),
              {0, 0, shot.place.width() * shot.resolution, shot.place.height() * shot.resolution},
              shot.place);
    look_ = before;
}

}  // namespace platform
