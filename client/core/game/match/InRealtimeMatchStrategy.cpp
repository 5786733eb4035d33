#include "core/game/match/InRealtimeMatchStrategy.h"

#include "core/game/match/MatchModel.h"
#include "core/game/outside/GameScreen.h"

namespace client {

INJECTABLE(InRealtimeMatchStrategy)

bool InRealtimeMatchStrategy::isActive() const { return screen_->inGame() && match_->current(); }

}  // namespace client
