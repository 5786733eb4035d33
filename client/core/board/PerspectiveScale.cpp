#include "client/core/board/PerspectiveScale.h"

#include <cmath>

#include "base/ClassInfo.h"

namespace quill {

INJECTABLE(PerspectiveScale)

namespace {

// The board in tiles.
constexpr double BACK = 10;
constexpr double FRONT = 15;
constexpr double MIDDLE_ROW = 12.5;
constexpr double CENTRE = 16.5;
// From the eye to the front edge, in depths of the board.
constexpr double DISTANCE = 11;

constexpr int MOST_REFINEMENTS = 5;

}  // namespace

double PerspectiveScale::scaleAt(double y) const {
    const double behind = (FRONT * tile_.y - y) / ((FRONT - BACK) * tile_.y);
    const double scale = DISTANCE / (DISTANCE + behind);
    return scale * scale;
}

platform::Point PerspectiveScale::getPosition(platform::Point board) const {
    const double scale = scaleAt(board.y);
    const double centre = CENTRE * tile_.x, back = BACK * tile_.y;
    return {centre + scale * (board.x - centre), back + scale * (board.y - back)};
}

double PerspectiveScale::getScale(platform::Point board) const {
    return scaleAt(board.y) / scaleAt(MIDDLE_ROW * tile_.y);
}

platform::Point PerspectiveScale::inverseGetPosition(platform::Point view) const {
    const double centre = CENTRE * tile_.x, back = BACK * tile_.y;
    double scale = scaleAt(view.y);
    double y = 0;
    for (int refinement = 0; refinement <= MOST_REFINEMENTS; ++refinement) {
        y = back + (view.y - back) / scale;
        const double before = view.y - back;
        scale = scaleAt(y);
        if (std::abs(scale * (y - back) - before) <= 1) break;
    }
    return {centre + (view.x - centre) / scale, y - 1};
}

platform::Point PerspectiveScale::getRealTileCenter(platform::Point tile) const {
    return {(tile.x + 0.5) * tile_.x, (tile.y + 0.5) * tile_.y};
}

platform::Point PerspectiveScale::getUnitTileCenter(platform::Point tile) const {
    return {(tile.x + 0.5) * tile_.x, (tile.y + 0.35) * tile_.y};
}

}  // namespace quill
