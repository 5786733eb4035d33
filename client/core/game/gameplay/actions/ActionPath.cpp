/*
 * Converts tile paths between JSON and TileList, for ActionPath and for other callers. The order
 * is kept both ways, as the last tile counts as the destination.
 */
#include "core/game/gameplay/actions/ActionPath.h"

#include "framework/remote/http/ServerLoaded.h"
#include "platform/data/Json.h"

namespace client {

TileList readTiles(const json::value& list) {
    TileList tiles;
    if (!list.is_array()) return tiles;
    for (const json::value& tile : list.get_array()) {
        tiles.push_back(
            {toWhole(platform::member(tile, "x")), toWhole(platform::member(tile, "y"))});
    }
    return tiles;
}

json::array writeTiles(const TileList& tiles) {
    json::array list;
    for (const Tile& tile : tiles) list.push_back({{"x", tile.x}, {"y", tile.y}});
    return list;
}

std::optional<Tile> ActionPath::getDestination() const {
    // back() needs a tile, hence the test for an empty path; {1, 2}, {1, 3} gives {1, 3}.
    return tiles_.empty() ? std::nullopt : std::optional(tiles_.back());
}

void ActionPath::loadPath(const json::object& action) {
    tiles_ = readTiles(platform::member(action, "path"));
}

void ActionPath::savePath(json::object& action) const { action["path"] = writeTiles(tiles_); }

}  // namespace client
