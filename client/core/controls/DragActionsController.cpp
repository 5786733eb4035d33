#include "client/core/controls/DragActionsController.h"

#include <algorithm>

#include "client/core/controls/CombatObjectClickStrategy.h"
#include "client/core/controls/GroundClickStrategy.h"
#include "client/core/settings/UserControlsStrategy.h"
#include "rules/state/actions/PlayerChoice.h"

namespace quill {

INJECTABLE(DragActionsController)

void DragActionsController::begin(const Piece& dragged) {
    choice_->dragged = dragged;
    choice_->dragTiles.clear();
}

void DragActionsController::pass(Tile tile) {
    TileList& passed = choice_->dragTiles;
    if (choice_->dragged && std::ranges::count(passed, tile) == 0) passed.push_back(tile);
}

bool DragActionsController::actionInstanceMouseUp(const Piece& target) {
    return end(pieces_->getDragEvents(target));
}

bool DragActionsController::actionGroundMouseUp(Tile tile) {
    const BoardCommands commands = ground_->getDragEvents(tile);
    // Without an order it may still be a tap.
    return end(holdsAction(commands) ? commands : BoardCommands());
}

bool DragActionsController::end(const BoardCommands& commands) {
    const bool isOrder = !controls_->isMouse() && run_->execute(commands);
    choice_->dragged = nullptr;
    return isOrder;
}

}  // namespace quill
