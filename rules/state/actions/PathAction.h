#pragma once

#include <optional>

#include "rules/state/actions/IAction.h"
#include "rules/state/map/Tile.h"

namespace quill {

/// An action in which a piece walks.
class PathAction : public IAction {
public:
    explicit PathAction(std::string player = {}, TileList path = {})
        : IAction(std::move(player)), path_(std::move(path)) {}

    void load(const json::object& data) override;
    json::object save() const override;

    /// The tiles that the piece steps on in order, without the one where it starts.
    TileList getPath() const { return path_; }
    /// The last tile, if there is any.
    std::optional<Tile> getDestination() const;

private:
    TileList path_;
};

}  // namespace quill
