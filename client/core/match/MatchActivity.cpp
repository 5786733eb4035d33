#include "client/core/match/MatchActivity.h"

#include "client/core/match/MatchLoadingModel.h"
#include "client/core/match/RemoteActionDisplay.h"
#include "client/core/tutorial/LessonLocks.h"
#include "rules/actions/ActionQueue.h"
#include "rules/actions/GameActionAuthorizer.h"
#include "rules/actions/PlaybackStateModel.h"
#include "rules/actions/QueueAction.h"
#include "rules/match/Match.h"
#include "rules/match/MatchData.h"
#include "rules/match/MatchModel.h"
#include "rules/match/MatchState.h"
#include "rules/turns/TurnBegin.h"
#include "rules/turns/VictoryManager.h"

namespace quill {

INJECTABLE(MatchActivity)

bool MatchActivity::hasBegun() const {
    const Match* match = match_->current();
    return match && match->gameState == MatchState::MAIN && match_->matchData() &&
           !match_->matchData()->v2BeginGameRequired;
}

bool MatchActivity::isResting() const { return !orders_->isPlaying() && !opponent_->showing(); }

bool MatchActivity::isTurnPassing() const { return playback_->playing(); }

bool MatchActivity::isOver() const { return victory_->finalized(); }

bool MatchActivity::mayOrder() const {
    return hasBegun() && !turns_->isSwitching() && authorizer_->canSelectSpell() &&
           !queue_->isEndTurnInProgress() && !queue_->isSurrenderInProgress();
}

bool MatchActivity::mayEndTurn() const {
    return mayOrder() && loading_->loadingMatch().empty() && !lesson_->isLockHudExceptCards() &&
           !lesson_->isLockHudIncludingCards();
}

}  // namespace quill
