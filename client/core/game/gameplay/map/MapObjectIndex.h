#pragma once

#include "controller/bus/BusDispatcher.h"
#include "core/game/gameplay/map/MapObjectIndexMap2D.h"

namespace client {

class MatchModel;
struct PiecePosition;

/// Which piece stands on a tile, or is on its way there.
class MapObjectIndex : public BusDispatcher {
public:
    void postConstruct();

    Piece getOccupant(std::int32_t x, std::int32_t y) const { return map_.getIfValid(x, y); }
    bool isOccupied(std::int32_t x, std::int32_t y) const { return getOccupant(x, y) != nullptr; }
    /// Files the piece anew, for who changes one without telling the bus.
    void updateInstance(const Piece& piece);

private:
    void rebuild();
    void onPosition(const PiecePosition& moved);
    void file(const Pieces& pieces);

    Inject<MatchModel> match_;
    MapObjectIndexMap2D map_;
};

}  // namespace client
