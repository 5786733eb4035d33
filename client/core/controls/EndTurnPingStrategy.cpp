#include "client/core/controls/EndTurnPingStrategy.h"

#include "client/core/controls/TurnAnalysis.h"
#include "client/core/match/MatchActivity.h"
#include "rules/match/Match.h"
#include "rules/match/MatchModel.h"
#include "rules/tutorial/IsTutorialStrategy.h"

namespace quill {

INJECTABLE(EndTurnPingStrategy)

// The analysis looks at every target of every piece, so it is asked late.
bool EndTurnPingStrategy::get() const {
    return activity_->mayOrder() && activity_->isResting() &&
           !analysis_->hasValidActionsRemaining() && isLessonIntroduced();
}

bool EndTurnPingStrategy::isLessonIntroduced() const {
    return !tutorial_->isTutorialMatchNamed("7") || match_->current()->turnCount > 1 ||
           match_->flags.contains("nux7IntroComplete");
}

}  // namespace quill
