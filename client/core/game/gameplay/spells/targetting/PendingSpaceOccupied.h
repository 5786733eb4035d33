#pragma once

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/map/Tile.h"

namespace client {

/// The tiles of pieces that are about to appear.
class PendingSpaceOccupied : public BusListener {
public:
    void postConstruct();
    void add(Tile tile);
    void release(Tile tile);
    bool has(Tile tile) const;
};

}  // namespace client
