#pragma once

#include "base/Inject.h"

namespace quill {

class FlipPlayerPositionStrategy;
class MatchLoadingModel;
class MatchModel;
class VictoryManager;

/// Which side of the screen has the turn.
class TurnDisplayManager {
public:
    /// 1 is the left side, 2 the right one, 0 none.
    int getActiveSide() const;

private:
    Inject<FlipPlayerPositionStrategy> flip_;
    Inject<MatchLoadingModel> loading_;
    Inject<MatchModel> match_;
    Inject<VictoryManager> victory_;
};

}  // namespace quill
