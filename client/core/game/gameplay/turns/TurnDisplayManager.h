#pragma once

#include "framework/injector/Inject.h"

namespace client {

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

}  // namespace client
