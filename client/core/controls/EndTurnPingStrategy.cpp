#include "client/core/controls/EndTurnPingStrategy.h"

#include "client/core/controls/TurnAnalysis.h"
#include "rules/actions/PlaybackStateModel.h"
#include "rules/actions/QueueAction.h"
#include "rules/match/Match.h"
#include "rules/match/MatchModel.h"
#include "rules/turns/TurnManager.h"
#include "rules/tutorial/IsTutorialStrategy.h"

namespace quill {

INJECTABLE(EndTurnPingStrategy)

// The analysis looks at every target of every piece, so it is asked late.
bool EndTurnPingStrategy::get() const {
    return match_->current() && turn_->isPlayerTurn() && !playback_->playing() &&
           !match_->waitingToDisplayCards() && !analysis_->hasValidActionsRemaining() &&
           !queue_->isPlaying() && isLessonIntroduced();
}

bool EndTurnPingStrategy::isLessonIntroduced() const {
    return !tutorial_->isTutorialMatchNamed("7") || match_->current()->turnCount > 1 ||
           match_->flags.contains("nux7IntroComplete");
}

}  // namespace quill
