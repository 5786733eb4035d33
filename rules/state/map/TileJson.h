#pragma once

#include "platform/data/JsonFwd.h"
#include "rules/state/map/Tile.h"

namespace quill {

// Tiles as objects with x and y.
Tile readTile(const json::value& tile);
json::object writeTile(Tile tile);
/// Empty for what is no list.
TileList readTiles(const json::value& list);
json::array writeTiles(const TileList& tiles);

}  // namespace quill
