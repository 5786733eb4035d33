#include "client/core/controls/DragActionsController.h"

#include "client/core/controls/CombatObjectClickStrategy.h"
#include "client/core/controls/GroundClickStrategy.h"
#include "client/core/settings/UserControlsStrategy.h"

namespace quill {

INJECTABLE(DragActionsController)

bool DragActionsController::actionInstanceMouseUp(const Piece& target) {
    if (controls_->isMouse()) return false;
    const BoardCommands commands = pieces_->getDragEvents(target);
    run_->execute(commands);
    return holdsAction(commands);
}

bool DragActionsController::actionGroundMouseUp(Tile tile) {
    if (controls_->isMouse()) return false;
    const BoardCommands commands = ground_->getDragEvents(tile);
    // Else it may still be a tap.
    if (!holdsAction(commands)) return false;
    run_->execute(commands);
    return true;
}

}  // namespace quill
