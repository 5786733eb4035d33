#pragma once

#include "base/Inject.h"

namespace quill {

class CurrentPlayer;
class MatchModel;

/// Whether the player here has the turn.
class TurnManager {
public:
    bool isPlayerTurn() const;

private:
    Inject<CurrentPlayer> player_;
    Inject<MatchModel> match_;
};

}  // namespace quill
