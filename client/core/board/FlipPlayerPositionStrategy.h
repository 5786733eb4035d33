#pragma once

#include "base/Inject.h"

namespace quill {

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

}  // namespace quill
