#pragma once

#include "base/Inject.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class CombatObjectClickStrategy;
class GroundClickStrategy;
class RunBoardCommands;
class UserControlsStrategy;

/// Gives a piece its order when the finger that dragged it is lifted. Who has a mouse taps.
class DragActionsController {
public:
    // Whether that was an order.
    bool actionInstanceMouseUp(const Piece& target);
    bool actionGroundMouseUp(Tile tile);

private:
    Inject<UserControlsStrategy> controls_;
    Inject<GroundClickStrategy> ground_;
    Inject<CombatObjectClickStrategy> pieces_;
    Inject<RunBoardCommands> run_;
};

}  // namespace quill
