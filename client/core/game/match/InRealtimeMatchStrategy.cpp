#include "core/game/match/InRealtimeMatchStrategy.h"

#include "controller/state/StateController.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(InRealtimeMatchStrategy)

bool InRealtimeMatchStrategy::isActive() const { return states_->inGame() && match_->current(); }

}  // namespace client
