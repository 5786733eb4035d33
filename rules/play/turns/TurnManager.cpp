/*
 * Compares the match's current turn with the local player's id, afresh at each call.
 */
#include "rules/play/turns/TurnManager.h"

#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(TurnManager)

bool TurnManager::isPlayerTurn() const { return match_->currentTurn() == player_->id(); }

}  // namespace quill
