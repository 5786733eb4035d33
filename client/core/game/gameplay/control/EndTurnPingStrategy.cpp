/*
 * Decides whether to point the player to the end of the turn: it's their turn, nothing is playing
 * or waiting, and no valid action remains.
 */
#include "core/game/gameplay/control/EndTurnPingStrategy.h"

#include "core/game/gameplay/actions/PlaybackStateModel.h"
#include "core/game/gameplay/actions/QueueAction.h"
#include "core/game/gameplay/control/TurnAnalysis.h"
#include "core/game/gameplay/turns/TurnManager.h"
#include "core/game/match/Match.h"
#include "core/game/match/MatchModel.h"
#include "core/game/nux/IsTutorialStrategy.h"

namespace client {

INJECTABLE(EndTurnPingStrategy)

// The analysis looks at every target of every piece, so it is asked late.
bool EndTurnPingStrategy::get() const {
    // The check for a current match must stay first, because isLessonIntroduced reads its turn
    // count.
    return match_->current() && turn_->isPlayerTurn() && !playback_->playing() &&
           !match_->waitingToDisplayCards() && !analysis_->hasValidActionsRemaining() &&
           !queue_->isPlaying() && isLessonIntroduced();
}

bool EndTurnPingStrategy::isLessonIntroduced() const {
    // In tutorial 7 the first turn waits for the flag; from turn 2 on it isn't needed.
    return !tutorial_->isTutorialNumber(7) || match_->current()->turnCount > 1 ||
           match_->flags.contains("nux7IntroComplete");
}

}  // namespace client
