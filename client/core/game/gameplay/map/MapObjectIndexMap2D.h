#pragma once

#include <array>

#include "core/game/gameplay/map/Tile.h"
#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/util/BooleanMap2D.h"

namespace client {

/// One piece, or none, for each tile of the board.
class MapObjectIndexMap2D {
public:
    /// Null also for tiles off the board.
    Piece getIfValid(std::int32_t x, std::int32_t y) const;
    void addIfValid(std::int32_t x, std::int32_t y, const Piece& piece);
    /// Says from where.
    TileList remove(const Piece& piece);
    void clear() { pieces_.fill(nullptr); }

private:
    static constexpr std::size_t index(std::int32_t x, std::int32_t y) {
        return (x - BooleanMap2D::offsetX) * BooleanMap2D::height + (y - BooleanMap2D::offsetY);
    }

    std::array<Piece, BooleanMap2D::width * BooleanMap2D::height> pieces_;
};

}  // namespace client
