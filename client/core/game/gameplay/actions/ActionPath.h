#pragma once

#include <optional>

#include "core/game/gameplay/map/Tile.h"
#include "platform/data/JsonFwd.h"

namespace client {

/// The tiles that a piece steps on in order, without the one where it starts.
class ActionPath {
public:
    explicit ActionPath(TileList tiles = {}) : tiles_(std::move(tiles)) {}

    TileList getPath() const { return tiles_; }
    /// The last tile, if there is any.
    std::optional<Tile> getDestination() const;

protected:
    void loadPath(const json::object& action);
    void savePath(json::object& action) const;

private:
    TileList tiles_;
};

/// Tiles as objects with x and y; what is no such list gives none.
TileList readTiles(const json::value& list);
json::array writeTiles(const TileList& tiles);

}  // namespace client
