/*
 * Reads the ways that lead out from start_: one method follows previous_ back from a tile, the
 * other collects the reachable tiles column by column.
 */
#include "core/game/gameplay/actions/movement/PathingNodeMap2D.h"

#include <algorithm>

namespace client {

TileList PathingNodeMap2D::getPath(std::int32_t x, std::int32_t y) const {
    TileList path;
    if (!isReachable(x, y)) return path;
    // The start is left out: a way from A over B to C gives B, C. The start itself gives an empty
    // path, just as an unreachable tile does.
    for (Tile tile{x, y}; tile != start_; tile = previous_[index(tile)]) path.push_back(tile);
    std::ranges::reverse(path);
    return path;
}

TileList PathingNodeMap2D::getTiles() const {
    TileList tiles;
    for (std::int32_t x = BooleanMap2D::offsetX; BooleanMap2D::isValid(x, BooleanMap2D::offsetY);
         ++x) {
        for (std::int32_t y = BooleanMap2D::offsetY; BooleanMap2D::isValid(x, y); ++y) {
            if (isReachable(x, y)) tiles.push_back({x, y});
        }
    }
    return tiles;
}

}  // namespace client
