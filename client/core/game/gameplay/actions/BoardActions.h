/*
 * Defines the records for a move, an attack and both in one. Pieces are named by id and not held,
 * so a record can be saved and sent. The ids go through fields, while the two types with a path
 * also override load and save, because the tiles live in ActionPath. ObjectifyActions writes the
 * text from type() next to the saved data.
 */
#pragma once

#include "core/game/gameplay/actions/ActionPath.h"
#include "core/game/gameplay/actions/IAction.h"

namespace client {

// What players do with the pieces on the board.

class MovementAction : public IAction, public ActionPath {
public:
    // Every parameter has a default, so an empty record can be made first and filled by load.
    explicit MovementAction(std::string player = {}, std::string unitId = {}, TileList path = {})
        : IAction(std::move(player)), ActionPath(std::move(path)), unit(std::move(unitId)) {}

    std::string_view type() const override { return "move"; }
    void load(const json::object& data) override;
    json::object save() const override;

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

// The path ends on the tile from which the attack is made.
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
    json::object save() const override;

    std::string actor;
    std::string target;
    bool interrupted = false;  // stopped on the way, so it doesn't attack

protected:
    // Covers actor and target, but not interrupted.
    void fields(Fields& field) override;
};

}  // namespace client
