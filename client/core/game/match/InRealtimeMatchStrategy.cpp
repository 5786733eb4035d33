/*
 * Answers whether a live match is on screen: there is a current match, the game screen is up and
 * no resync is in progress.
 */
#include "core/game/match/InRealtimeMatchStrategy.h"

#include "core/game/match/MatchModel.h"
#include "core/game/match/ResyncStatusModel.h"
#include "core/game/outside/GameScreen.h"

namespace client {

INJECTABLE(InRealtimeMatchStrategy)
INJECTABLE(ResyncStatusModel)

bool InRealtimeMatchStrategy::isActive() const {
    return !resync_->inProgress && screen_->inGame() && match_->current();
}

}  // namespace client
