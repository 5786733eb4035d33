#pragma once

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/map_objects/Piece.h"

namespace client {

class MatchModel;
class TargetReticuleStrategy;

/// Marks the pieces on which the player's choice can act.
class PlayerActionFeedback : public BusListener {
public:
    void postConstruct();

private:
    void show();
    void hide();

    Inject<MatchModel> match_;
    Inject<TargetReticuleStrategy> targets_;
    Pieces marked_;
};

}  // namespace client
