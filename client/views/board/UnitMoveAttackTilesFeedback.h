#pragma once

#include "client/views/board/BaseTileFeedback.h"

namespace quill {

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

}  // namespace quill
