#pragma once

#include "client/core/controls/BoardCommands.h"
#include "rules/state/map/Tile.h"

namespace quill {

class CombatObjectClickStrategy;
class GroundClickStrategy;
class UserControlsStrategy;
struct PlayerChoice;

/// Gives a piece its order when the finger that dragged it is lifted. Who has a mouse taps.
class DragActionsController {
public:
    /// The piece may be none.
    void begin(const Piece& dragged);
    void pass(Tile tile);
    // The drag is over; whether that was an order.
    bool actionInstanceMouseUp(const Piece& target);
    bool actionGroundMouseUp(Tile tile);
    /// Or the targets of this piece would be shown for whatever comes next.
    void cancel() { begin(nullptr); }

private:
    bool end(const BoardCommands& commands);

    Inject<CombatObjectClickStrategy> pieces_;
    Inject<GroundClickStrategy> ground_;
    Inject<PlayerChoice> choice_;
    Inject<RunBoardCommands> run_;
    Inject<UserControlsStrategy> controls_;
};

}  // namespace quill
