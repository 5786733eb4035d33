#pragma once

#include <optional>

#include "rules/state/actions/IAction.h"
#include "rules/state/map/Tile.h"

namespace quill {

// What players do with the pieces on the board.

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

class MovementAction : public PathAction {
public:
    explicit MovementAction(std::string player = {}, std::string unitId = {}, TileList path = {})
        : PathAction(std::move(player), std::move(path)), unit(std::move(unitId)) {}

    std::string_view type() const override { return "move"; }

    std::string unit;

protected:
    void fields(Fields& field) override;
};

/// An attack on an enemy, or the healing of a friend.
class AttackAction : public IAction {
public:
    explicit AttackAction(std::string player = {}, std::string actorId = {},
                          std::string targetId = {})
        : IAction(std::move(player)), actor(std::move(actorId)), target(std::move(targetId)) {}

    std::string_view type() const override { return "attack"; }

    std::string actor;
    std::string target;

protected:
    void fields(Fields& field) override;
};

class MoveAndAttackAction : public PathAction {
public:
    explicit MoveAndAttackAction(std::string player = {}, std::string actorId = {},
                                 TileList path = {}, std::string targetId = {})
        : PathAction(std::move(player), std::move(path)),
          actor(std::move(actorId)),
          target(std::move(targetId)) {}

    std::string_view type() const override { return "moveAndAttack"; }

    std::string actor;
    std::string target;
    bool interrupted = false;  // stopped on the way, so it doesn't attack

protected:
    void fields(Fields& field) override;
};

/// The id of the piece that moves, attacks or heals; null for other actions.
const std::string* actingPiece(const IAction& action);

}  // namespace quill
