#include "platform/display/gpu/Canvas.h"

#include <cmath>

#include "platform/display/DisplayObject.h"
#include "platform/display/Rare.h"

namespace platform {
namespace {

// Below this nothing is seen of a colour.
constexpr float FAINTEST = 1.0F / 510;

// A pixel belongs to an area when its middle does.
double pixelSide(double position) { return std::ceil(std::clamp(position, -1e6, 1e6) - 0.5); }

}  // namespace

void Canvas::begin(unsigned framebuffer, int width, int height) {
    recording_.clear();
    used_.clear();
    filters_.clear();
    covered_ = false;
    lastWhite_ = white_.white();
    recording_.beginPass(framebuffer, width, height);
    clip_ = {0, 0, double(width), double(height), true};
    whole_.setMatrix({});
    whole_.alpha = 1;
    whole_.style = 0;
    whole_.clip = &clip_;
    look_ = &whole_;
}

void Canvas::end() { recording_.endPass(); }

void Canvas::object(DisplayObject& child) {
    const Look& outer = *look_;
    Look look;
    look.alpha = outer.alpha * static_cast<float>(child.alpha_);
    if (!child.visible_ || !(look.alpha >= FAINTEST)) return;
    look.style = outer.style;
    look.clip = outer.clip;
    look_ = &look;
    if (child.rare_) {
        look.setMatrix(outer.matrix() * child.toParent());
        special(child, look);
    } else {
        place(look, outer, child);
        child.draw(*this);
    }
    look_ = &outer;
}

void Canvas::Look::setMatrix(const Matrix& m) {
    scale = Pair{m.a, m.d};
    place = Pair{m.tx, m.ty};
    b = m.b;
    c = m.c;
    stance = DisplayObject::stanceOf(m);
}

// What setMatrix(outer.matrix() * child.toParent()) gives, but quickly.
inline void Canvas::place(Look& look, const Look& outer, const DisplayObject& child) {
    const Pair scale{child.a_, child.d_};
    const Pair pivot{child.pivotX_, child.pivotY_};
    Pair place = Pair{child.x_, child.y_} - scale * pivot;
    look.stance = outer.stance & child.stance_;
    if (look.isUpright()) {
        look.scale = outer.scale * scale;
        look.place = outer.scale * place + outer.place;
        return;
    }
    place -= Pair{child.c_, child.b_} * swapped(pivot);
    const Pair across = outer.isUpright() ? Pair{0, 0} : Pair{outer.c, outer.b};
    look.scale = outer.scale * scale + across * Pair{child.b_, child.c_};
    look.place = outer.scale * place + across * swapped(place) + outer.place;
    look.b = across[1] * child.a_ + outer.scale[1] * child.b_;
    look.c = outer.scale[0] * child.c_ + across[0] * child.d_;
}

void Canvas::clipped(DisplayObject& child, Look& look) {
    const auto& area = child.rare_->clip;
    if (!area) return child.draw(*this);
    const Rectangle r = boundsOf(look.matrix(), *area);
    const Clip& outer = *look.clip;
    const Clip clip{std::max(outer.left, pixelSide(r.x)), std::max(outer.top, pixelSide(r.y)),
                    std::min(outer.right, pixelSide(r.x + r.width)),
                    std::min(outer.bottom, pixelSide(r.y + r.height)), false};
    if (clip.left >= clip.right || clip.top >= clip.bottom) return;
    look.clip = &clip;
    child.draw(*this);
    look.clip = &outer;
}

bool Canvas::isOutside(double left, double top, double right, double bottom) const {
    const Clip& clip = *look_->clip;
    // In this form it holds for what is not a number, too.
    return !(left < clip.right && right > clip.left && top < clip.bottom && bottom > clip.top);
}

bool Canvas::sees(const Rectangle& target) const {
    const Rectangle r = boundsOf(look_->matrix(), target);
    return !isOutside(r.x, r.y, r.x + r.width, r.y + r.height);
}

}  // namespace platform
