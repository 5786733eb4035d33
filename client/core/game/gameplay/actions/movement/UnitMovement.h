#pragma once

#include <memory>
#include <optional>

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/actions/ActionEnd.h"
#include "core/game/gameplay/actions/BoardActions.h"
#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/util/Chain.h"

namespace client {

/// Moves pieces: walks with all that happens on the way, slides and forced walks.
class UnitMovement : public BusListener {
public:
    Chain<ActionEnd> execute(std::shared_ptr<MovementAction> action);
    /// False for an invalid move, which changes nothing.
    Chain<bool> executeFromMoveAndAttack(std::shared_ptr<MoveAndAttackAction> action);
    /// Shows a move that the caller has already made. `done` comes when the figure has arrived.
    void slide(const Piece& piece, Tile tile, Done done = {});
    /// Walks a piece along a path at whose end the caller has already put it.
    Chain<> forceMove(Action source, Piece piece, TileList path, Tile from, double speed);
    /// Turns a unit toward a tile, or away from it.
    void movementFacing(const Piece& piece, Tile tile, std::optional<Tile> from = {},
                        bool invert = false);
};

}  // namespace client
