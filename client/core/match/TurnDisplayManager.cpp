#include "client/core/match/TurnDisplayManager.h"

#include "client/core/board/FlipPlayerPositionStrategy.h"
#include "client/core/match/MatchLoadingModel.h"
#include "rules/match/Match.h"
#include "rules/match/MatchModel.h"
#include "rules/turns/VictoryManager.h"

namespace quill {

INJECTABLE(TurnDisplayManager)

int TurnDisplayManager::getActiveSide() const {
    const Match* match = match_->current();
    if (!match || !loading_->loadingMatch().empty() || victory_->finalized()) return 0;
    const std::string turn = match_->currentTurn();
    if (turn == match->player1) return flip_->doFlip() ? 2 : 1;
    if (turn == match->player2) return flip_->doFlip() ? 1 : 2;
    return 0;
}

}  // namespace quill
