#include "rules/turns/TurnManager.h"

#include "rules/match/CurrentPlayer.h"
#include "rules/match/MatchModel.h"

namespace quill {

INJECTABLE(TurnManager)

bool TurnManager::isPlayerTurn() const { return match_->currentTurn() == player_->id(); }

}  // namespace quill
