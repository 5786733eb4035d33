#pragma once

#include "framework/injector/Inject.h"

namespace client {

class CurrentPlayer;
class MatchModel;

/// Whether the board is shown from its other end, as player 2 sees it.
class FlipPlayerPositionStrategy {
public:
    bool doFlip() const;

private:
    Inject<CurrentPlayer> player_;
    Inject<MatchModel> match_;
};

}  // namespace client
