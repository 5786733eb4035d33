#pragma once

#include <cstdint>
#include <vector>

#include "platform/data/Geometry.h"
#include "platform/data/Numbers.h"

namespace quill {

/// A tile of the board: x 12 to 20, y 10 to 14.
struct Tile {
    std::int32_t x = 0;
    std::int32_t y = 0;
    bool operator==(const Tile&) const = default;
};

/// The tile that holds a point of the board.
inline Tile tileOf(platform::Point point) {
    return {platform::toInt32(point.x), platform::toInt32(point.y)};
}

using TileList = std::vector<Tile>;

/// A rectangle of tiles; all four edges belong to it.
struct TileRect {
    std::int32_t left = 0;
    std::int32_t top = 0;
    std::int32_t right = 0;
    std::int32_t bottom = 0;

    constexpr bool contains(std::int32_t x, std::int32_t y) const {
        return left <= x && x <= right && top <= y && y <= bottom;
    }
    constexpr bool contains(Tile tile) const { return contains(tile.x, tile.y); }
};

}  // namespace quill
