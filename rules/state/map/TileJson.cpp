/*
 * Converts tiles to objects such as {"x": 12, "y": 10} and back, one by one or as lists in the
 * same order, without checking that they lie on the board.
 */
#include "rules/state/map/TileJson.h"

#include "base/JsonLists.h"

namespace quill {

Tile readTile(const json::value& tile) {
    return {toWhole(platform::member(tile, "x")), toWhole(platform::member(tile, "y"))};
}

json::object writeTile(Tile tile) { return {{"x", tile.x}, {"y", tile.y}}; }

TileList readTiles(const json::value& list) { return readList<Tile>(list, readTile); }

json::array writeTiles(const TileList& tiles) {
    json::array list;
    for (const Tile& tile : tiles) list.push_back(writeTile(tile));
    return list;
}

}  // namespace quill
