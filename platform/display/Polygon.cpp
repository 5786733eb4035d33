#include <algorithm>

#include "platform/display/Image.h"
#include "platform/display/Painter.h"

namespace platform {

Polygon::Polygon(std::vector<Corner> corners, Corner centre)
    : corners_(std::move(corners)), centre_(centre) {}

void Polygon::setCorners(std::vector<Corner> corners, Corner centre) {
    corners_ = std::move(corners);
    centre_ = centre;
    changed();
}

Rectangle Polygon::contentBounds() const {
    Point low, high;  // the origin is a corner too
    for (const Corner& corner : corners_) {
        low = {std::min(low.x, corner.place.x), std::min(low.y, corner.place.y)};
        high = {std::max(high.x, corner.place.x), std::max(high.y, corner.place.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void Polygon::draw(Painter& painter) {
    const auto painted = [](const Corner& corner, Point place) -> PaintedCorner {
        return {static_cast<float>(place.x), static_cast<float>(place.y), corner.rgb,
                static_cast<float>(corner.alpha)};
    };
    std::vector<PaintedCorner> corners = {painted(centre_, {0, 0})};
    std::vector<std::uint16_t> indices;
    const auto count = static_cast<std::uint16_t>(std::min<std::size_t>(corners_.size(), 65534));
    for (std::uint16_t i = 0; i < count; ++i) {
        corners.push_back(painted(corners_[i], corners_[i].place));
        const auto next = static_cast<std::uint16_t>((i + 1) % count + 1);
        indices.insert(indices.end(), {0, static_cast<std::uint16_t>(i + 1), next});
    }
    painter.triangles(corners, indices);
}

}  // namespace platform
