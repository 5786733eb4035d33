#include "client/core/match/MatchActivity.h"

#include "client/core/controls/LessonLocks.h"
#include "client/core/match/MatchLoadingModel.h"
#include "client/core/match/RemoteActionDisplay.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/play/orders/QueueAction.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/state/actions/PlaybackStateModel.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/MatchState.h"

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
    return hasBegun() && !opponent_->showing() && authorizer_->mayOrder();
}

bool MatchActivity::mayEndTurn() const {
    return mayOrder() && loading_->loadingMatch().empty() && !lesson_->isLockHudExceptCards() &&
           !lesson_->isLockHudIncludingCards();
}

}  // namespace quill
