#pragma once

#include "core/game/gameplay/map/Tile.h"
#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/injector/Inject.h"

namespace client {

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

}  // namespace client
