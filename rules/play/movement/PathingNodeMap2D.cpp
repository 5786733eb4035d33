/*
 * Reads out a finished movement map: the walk to a tile, by following the links back to the start
 * and reversing them, and the reachable tiles.
 */
#include "rules/play/movement/PathingNodeMap2D.h"

#include <algorithm>

namespace quill {

TileList PathingNodeMap2D::getPath(std::int32_t x, std::int32_t y) const {
    TileList path;
    if (!isReachable(x, y)) return path;
    for (Tile tile{x, y}; tile != start_; tile = previous_[index(tile)]) path.push_back(tile);
    std::ranges::reverse(path);
    return path;
}

TileList PathingNodeMap2D::getTiles() const {
    TileList tiles;
    reachable_.forEachTrue([&](auto x, auto y) { tiles.push_back({x, y}); });
    return tiles;
}

}  // namespace quill
