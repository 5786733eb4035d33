#pragma once

#include "base/BusListener.h"
#include "rules/state/match/MapObjectIndexMap2D.h"

namespace quill {

class MatchModel;
struct PiecePosition;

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
    Piece findHolder(Tile tile) const;

    Inject<MatchModel> match_;
    MapObjectIndexMap2D map_;
};

}  // namespace quill
