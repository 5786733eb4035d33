#pragma once

#include <array>
#include <cstdint>

#include "rules/state/map/BooleanMap2D.h"
#include "rules/state/map/Tile.h"

namespace quill {

/// Where a unit may end a move, with the shortest walk to each tile. It is small and holds no
/// pieces: copy it freely.
class PathingNodeMap2D {
public:
    /// False also for tiles off the board.
    bool isReachable(std::int32_t x, std::int32_t y) const {
        return BooleanMap2D::isValid(x, y) && reachable_.getFast(x, y);
    }
    /// The tiles to step on, without the one where the unit stands; empty for a tile that it can't
    /// reach.
    TileList getPath(std::int32_t x, std::int32_t y) const;
    /// All reachable tiles, by x, then by y.
    TileList getTiles() const;

private:
    friend class Pathing;

    static constexpr std::size_t index(Tile tile) {
        return (tile.x - BooleanMap2D::offsetX) * BooleanMap2D::height +
               (tile.y - BooleanMap2D::offsetY);
    }

    Tile start_;
    BooleanMap2D reachable_;
    std::array<Tile, BooleanMap2D::width * BooleanMap2D::height> previous_;  // on the walk there
};

}  // namespace quill
