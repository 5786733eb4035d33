#pragma once

#include <algorithm>

#include "base/BusListener.h"
#include "rules/state/map/Tile.h"

namespace quill {

/// The tiles of pieces that are about to appear.
class PendingSpaceOccupied : public BusListener {
public:
    void postConstruct();

    void add(Tile tile) { tiles_.push_back(tile); }
    /// Also a tile that was added several times.
    void release(Tile tile) { std::erase(tiles_, tile); }
    bool has(Tile tile) const { return std::ranges::find(tiles_, tile) != tiles_.end(); }

private:
    void clear() { tiles_.clear(); }

    TileList tiles_;
};

}  // namespace quill
