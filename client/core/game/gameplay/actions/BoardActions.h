#pragma once

#include <optional>

#include "core/game/gameplay/actions/IAction.h"
#include "core/game/gameplay/map/Tile.h"

namespace client {

/// The tiles that a piece steps on in order, without the one where it starts.
class ActionPath {
public:
    explicit ActionPath(TileList tiles = {}) : tiles_(std::move(tiles)) {}

    TileList getPath() const { return tiles_; }
    /// The last tile, if there is any.
    std::optional<Tile> getDestination() const;

protected:
    void pathField(Fields& field);

    TileList tiles_;
};

class MovementAction : public IAction, public ActionPath {
public:
    explicit MovementAction(std::string player = {}, std::string unitId = {}, TileList path = {})
        : IAction(std::move(player)), ActionPath(std::move(path)), unit(std::move(unitId)) {}

    std::string_view type() const override { return "move"; }
    void load(const json::object& data) override;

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

class MoveAndAttackAction : public IAction, public ActionPath {
public:
    explicit MoveAndAttackAction(std::string player = {}, std::string actorId = {},
                                 TileList path = {}, std::string targetId = {})
        : IAction(std::move(player)),
          ActionPath(std::move(path)),
          actor(std::move(actorId)),
          target(std::move(targetId)) {}

    std::string_view type() const override { return "moveAndAttack"; }
    void load(const json::object& data) override;

    std::string actor;
    std::string target;
    bool interrupted = false;  // stopped on the way, so it doesn't attack

protected:
    void fields(Fields& field) override;
};

}  // namespace client
