/*
 * Every method here throws std::logic_error with its own name in the text, so the message tells
 * which one was reached. Those that return a Chain contain no co_await or co_return and are plain
 * functions: the exception leaves the call itself, before there is a chain to await.
 */
#include "core/game/gameplay/actions/movement/UnitMovement.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(UnitMovement)

Chain<ActionEnd> UnitMovement::execute(std::shared_ptr<MovementAction>) {
    throw std::logic_error("not built yet: UnitMovement::execute");
}

Chain<bool> UnitMovement::executeFromMoveAndAttack(std::shared_ptr<MoveAndAttackAction>) {
    throw std::logic_error("not built yet: UnitMovement::executeFromMoveAndAttack");
}

void UnitMovement::slide(const Piece&, Tile, Done) {
    throw std::logic_error("not built yet: UnitMovement::slide");
}

Chain<> UnitMovement::forceMove(Action, Piece, TileList, Tile, double) {
    throw std::logic_error("not built yet: UnitMovement::forceMove");
}

void UnitMovement::movementFacing(const Piece&, Tile, std::optional<Tile>, bool) {
    throw std::logic_error("not built yet: UnitMovement::movementFacing");
}

}  // namespace client
