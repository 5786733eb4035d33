#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <numbers>
#include <vector>

#include "content/pack/Figure.h"

namespace pack {

namespace {

/// Where a bone is, as SVG writes it.
struct Matrix {
    double a = 1, b = 0, c = 0, d = 1, x = 0, y = 0;

    Matrix with(pugi::xml_node bone) const {
        const double turn = bone.attribute("turn").as_double() * std::numbers::pi / 180;
        const double wide = bone.attribute("scaleX").as_double(1);
        const double high = bone.attribute("scaleY").as_double(1);
        const double p = std::cos(turn) * wide, q = std::sin(turn) * wide;
        const double r = -std::sin(turn) * high, s = std::cos(turn) * high;
        const double left = bone.attribute("x").as_double(), top = bone.attribute("y").as_double();
        return {a * p + c * q, b * p + d * q,          a * r + c * s,
                b * r + d * s, a * left + c * top + x, b * left + d * top + y};
    }

    std::string text() const {
        return fmt::format("matrix({:.4f} {:.4f} {:.4f} {:.4f} {:.2f} {:.2f})", a, b, c, d, x, y);
    }
};

struct Slot {
    double layer;
    std::string svg;
    bool ofHead;
};

class Painter {
public:
    explicit Painter(const Figure& figure) : figure_(figure) {
        result_ = {"", figure.number("bust"), 0, 0, false};
        face_ = find("head");
        if (!face_) face_ = find("horseHead");
        // The outermost bone fits the figure to the board, which is of no matter here.
        for (const auto bone : figure.skeleton().child("Bone").children("Bone"))
            add(bone, {}, false);
        std::stable_sort(slots_.begin(), slots_.end(),
                         [](const Slot& a, const Slot& b) { return a.layer < b.layer; });
    }

    Portrait result() {
        result_.svg = "<g id=\"hero\">" + join(false) + "</g><g id=\"head\">" +
                      join(result_.hasFace) + "</g>";
        return result_;
    }

    std::string join(bool headAlone) const {
        std::string svg;
        for (const Slot& slot : slots_)
            if (slot.ofHead || !headAlone) svg += slot.svg;
        return svg;
    }

private:
    pugi::xml_node find(std::string_view name) const {
        return figure_.skeleton().find_node([&](pugi::xml_node node) {
            return name == node.attribute("name").value() && node.attribute("picture");
        });
    }

    void add(pugi::xml_node bone, const Matrix& parent, bool ofHead) {
        if (bone.attribute("alpha").as_double(1) == 0) return;
        const Matrix place = parent.with(bone);
        if (bone == face_) {
            ofHead = result_.hasFace = true;
            const double up = figure_.number("eyes");
            result_.x = place.x + place.a * 8 - place.c * up;
            result_.y = place.y + place.b * 8 - place.d * up;
        }
        if (const auto picture = bone.attribute("picture"))
            slots_.push_back(
                {bone.attribute("layer").as_double(),
                 "<g transform=\"" + place.text() + "\">" + drawPart(picture.value()) + "</g>",
                 ofHead});
        for (const auto child : bone.children("Bone")) add(child, place, ofHead);
    }

    const Figure& figure_;
    pugi::xml_node face_;
    std::vector<Slot> slots_;
    Portrait result_;
};

}  // namespace

// As part.svg does it.
std::string drawPart(const std::string& name) {
    return fmt::format(
        "<g stroke=\"{{ink}}\" stroke-width=\"7.6\" stroke-linejoin=\"round\">"
        "<use href=\"#{0}\" y=\"1.4\"/><use href=\"#{0}\"/></g>"
        "<use href=\"#{0}\" filter=\"url(#light)\"/>",
        name);
}

std::string drawFigure(const Figure& figure) { return Painter(figure).join(false); }

Portrait portrait(const Figure& figure) { return Painter(figure).result(); }

}  // namespace pack
