/*
 * Carries the walked tiles to and from JSON under "path", next to what the base action reads and
 * writes, and takes the destination from the end of that list.
 */
#include "rules/state/actions/PathAction.h"

#include "platform/data/Json.h"
#include "rules/state/map/TileJson.h"

namespace quill {

void PathAction::load(const json::object& data) {
    path_ = readTiles(platform::member(data, "path"));
    IAction::load(data);
}

json::object PathAction::save() const {
    json::object data = IAction::save();
    data["path"] = writeTiles(path_);
    return data;
}

std::optional<Tile> PathAction::getDestination() const {
    return path_.empty() ? std::nullopt : std::optional(path_.back());
}

}  // namespace quill
