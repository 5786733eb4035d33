/*
 * Combines three conditions: no resync is in progress, the screen is in the game, and a current
 * match exists.
 */
#include "rules/state/match/InRealtimeMatchStrategy.h"

#include "rules/state/match/MatchModel.h"
#include "rules/state/match/ResyncStatusModel.h"
#include "rules/state/outside/GameScreen.h"

namespace quill {

INJECTABLE(InRealtimeMatchStrategy)
INJECTABLE(ResyncStatusModel)

bool InRealtimeMatchStrategy::isActive() const {
    return !resync_->inProgress && screen_->inGame() && match_->current();
}

}  // namespace quill
