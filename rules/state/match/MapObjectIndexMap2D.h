#pragma once

#include <array>

#include "rules/state/map/BooleanMap2D.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

/// One piece, or none, for each tile of the board.
class MapObjectIndexMap2D {
public:
    /// Null also for tiles off the board.
    Piece getIfValid(std::int32_t x, std::int32_t y) const;
    void setIfValid(std::int32_t x, std::int32_t y, const Piece& piece);
    /// Calls the function with each tile of the piece.
    template <class Function>
    void forEachTileOf(const Piece& piece, Function function) const {
        for (std::int32_t place = 0; const Piece& other : pieces_) {
            if (other == piece) {
                function(Tile{place / BooleanMap2D::height + BooleanMap2D::offsetX,
                              place % BooleanMap2D::height + BooleanMap2D::offsetY});
            }
            ++place;
        }
    }
    void clear() { pieces_.fill(nullptr); }

private:
    static constexpr std::size_t index(std::int32_t x, std::int32_t y) {
        return (x - BooleanMap2D::offsetX) * BooleanMap2D::height + (y - BooleanMap2D::offsetY);
    }

    std::array<Piece, BooleanMap2D::width * BooleanMap2D::height> pieces_;
};

}  // namespace quill
