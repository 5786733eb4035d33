/*
 * Walks and counts the flags of the board map.
 */
#include "framework/util/BooleanMap2D.h"

#include <algorithm>

namespace client {

void BooleanMap2D::fillTruePoints(std::vector<std::int32_t>& xList,
                                  std::vector<std::int32_t>& yList) const {
    // Emptied first, so lists can be reused. Equal positions in both belong to one tile: with (12,
    // 14) and (13, 10) set they hold 12, 13 and 14, 10.
    xList.clear();
    yList.clear();
    for (std::int32_t x = offsetX; x < offsetX + width; ++x) {
        for (std::int32_t y = offsetY; y < offsetY + height; ++y) {
            if (!getFast(x, y)) continue;
            xList.push_back(x);
            yList.push_back(y);
        }
    }
}

bool BooleanMap2D::hasAnyActive() const {
    return std::find(flags_.begin(), flags_.end(), true) != flags_.end();
}

std::size_t BooleanMap2D::count() const {
    return static_cast<std::size_t>(std::count(flags_.begin(), flags_.end(), true));
}

}  // namespace client
