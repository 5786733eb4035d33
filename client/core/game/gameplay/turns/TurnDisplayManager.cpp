/*
 * Maps the player whose turn it is to a side of the screen, or to 0 while no match is ready or the
 * result is final.
 */
#include "core/game/gameplay/turns/TurnDisplayManager.h"

#include "core/game/gameplay/player/FlipPlayerPositionStrategy.h"
#include "core/game/gameplay/turns/VictoryManager.h"
#include "core/game/match/Match.h"
#include "core/game/match/MatchLoadingModel.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(TurnDisplayManager)

int TurnDisplayManager::getActiveSide() const {
    const Match* match = match_->current();
    if (!match || !loading_->loadingMatch().empty() || victory_->finalized()) return 0;
    const std::string turn = match_->currentTurn();
    // player1 is on side 1 unless the view is flipped: then player1 gives 2 and player2 gives 1.
    if (turn == match->player1) return flip_->doFlip() ? 2 : 1;
    if (turn == match->player2) return flip_->doFlip() ? 1 : 2;
    return 0;
}

}  // namespace client
