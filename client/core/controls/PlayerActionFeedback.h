#pragma once

#include "base/BusListener.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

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

}  // namespace quill
