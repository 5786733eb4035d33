/*
 * Turns the end of a touch drag into board commands; with a mouse both methods decline at once.
 */
#include "core/game/gameplay/control/DragActionsController.h"

#include "core/game/gameplay/control/CombatObjectClickStrategy.h"
#include "core/game/gameplay/control/GroundClickStrategy.h"
#include "core/user/settings/UserControlsStrategy.h"

namespace client {

INJECTABLE(DragActionsController)

bool DragActionsController::actionInstanceMouseUp(const Piece& target) {
    if (controls_->isMouse()) return false;
    const BoardCommands commands = pieces_->getDragEvents(target);
    // Over a piece the commands run even when they hold no action, whereas over ground they are
    // then dropped. The result still tells the caller which it was.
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

}  // namespace client
