#include "client/core/board/TileObject.h"

#include <algorithm>
#include <cmath>

#include "client/core/board/ObjectView.h"
#include "platform/display/Container.h"
#include "platform/display/Painter.h"

namespace quill {

namespace {

constexpr double SOFT = 0.5;  // pixels to both sides of the edge

platform::Point toward(platform::Point from, platform::Point to, double distance) {
    const double length = std::hypot(to.x - from.x, to.y - from.y);
    if (length == 0) return from;
    return {from.x + (to.x - from.x) / length * distance,
            from.y + (to.y - from.y) / length * distance};
}

}  // namespace

void TileShape::setCorners(const Corners& corners) {
    for (std::size_t i = 0; i < corners.size(); ++i) {
        const platform::Point before = corners[(i + 3) % 4], after = corners[(i + 1) % 4];
        inner_[i] = toward(toward(corners[i], before, SOFT), after, SOFT);
        outer_[i] = toward(toward(corners[i], before, -SOFT), after, -SOFT);
    }
    changed();
}

platform::Rectangle TileShape::contentBounds() const {
    const auto [left, right] = std::ranges::minmax(outer_, {}, &platform::Point::x);
    const auto [top, bottom] = std::ranges::minmax(outer_, {}, &platform::Point::y);
    return {left.x, top.y, right.x - left.x, bottom.y - top.y};
}

void TileShape::draw(platform::Painter& painter) {
    std::array<platform::PaintedCorner, 8> corners;
    for (std::size_t i = 0; i < 4; ++i) {
        corners[i] = {float(inner_[i].x), float(inner_[i].y), rgb_, 1};
        corners[i + 4] = {float(outer_[i].x), float(outer_[i].y), rgb_, 0};
    }
    static constexpr std::uint16_t TRIANGLES[] = {0, 1, 2, 0, 2, 3, 0, 1, 5, 0, 5, 4, 1, 2, 6,
                                                  1, 6, 5, 2, 3, 7, 2, 7, 6, 3, 0, 4, 3, 4, 7};
    painter.triangles(corners, TRIANGLES);
}

TileObject::TileObject(ObjectView& view, std::string id, Tile tile, std::uint32_t rgb)
    : GameObject(view, std::move(id), {}, {}),
      tile_(tile),
      shape_(std::make_shared<TileShape>(rgb)) {
    setPicture(shape_);
}

void TileObject::arrange() {
    if (hasLeft()) return;
    const auto corner = [&](int right, int down) {
        return view_.project(view_.cornerOf({double(tile_.x + right), double(tile_.y + down)}));
    };
    shape_->setCorners({corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1)});
    container()->setAlpha(alpha());
}

}  // namespace quill
