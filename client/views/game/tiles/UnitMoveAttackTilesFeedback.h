#pragma once

#include "views/game/tiles/BaseTileFeedback.h"

namespace client {

class TargetReticuleStrategy;

/// Marks how far the selected piece strikes when it can't move any more.
class UnitMoveAttackTilesFeedback : public BaseTileFeedback {
public:
    UnitMoveAttackTilesFeedback();
    void postConstruct();

private:
    void update();

    Inject<TargetReticuleStrategy> targets_;
};

}  // namespace client
