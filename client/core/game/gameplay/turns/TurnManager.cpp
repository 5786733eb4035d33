/*
 * Tells whether it is the player's turn by comparing the match's current turn with the player's
 * id.
 */
#include "core/game/gameplay/turns/TurnManager.h"

#include "core/game/gameplay/player/CurrentPlayer.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(TurnManager)

bool TurnManager::isPlayerTurn() const { return match_->currentTurn() == player_->id(); }

}  // namespace client
