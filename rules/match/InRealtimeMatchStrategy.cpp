/*
 * True only while a match is loaded, its screen is shown and no resync is in progress.
 */
#include "rules/match/InRealtimeMatchStrategy.h"

#include "rules/match/MatchModel.h"
#include "rules/match/ResyncStatusModel.h"
#include "rules/outside/GameScreen.h"

namespace quill {

INJECTABLE(InRealtimeMatchStrategy)
INJECTABLE(ResyncStatusModel)

bool InRealtimeMatchStrategy::isActive() const {
    return !resync_->inProgress && screen_->inGame() && match_->current();
}

}  // namespace quill
