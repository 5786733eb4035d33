#pragma once

#include <array>

#include "base/BusListener.h"
#include "rules/state/map/BooleanMap2D.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class MatchModel;
struct PiecePosition;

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

/// Which living piece stands on a tile, or is on its way there. Of several, buildings come before
/// units, then who stands nearer to the front of the board's list.
class MapObjectIndex : public BusListener {
public:
    void postConstruct();

    Piece getOccupant(std::int32_t x, std::int32_t y) const;
    bool isOccupied(std::int32_t x, std::int32_t y) const { return getOccupant(x, y) != nullptr; }
    /// Files the piece anew, for who changes one without telling the bus.
    void updateInstance(const Piece& piece);

private:
    void rebuild();
    void onPosition(const PiecePosition& moved);
    void onHealth(const Piece& piece);
    Piece findHolder(Tile tile) const;

    Inject<MatchModel> match_;
    MapObjectIndexMap2D map_;
};

}  // namespace quill
