/*
 * Tells whether the current match is a replay; without a match the answer is false.
 */
#include "core/game/replays/ReplayStrategy.h"

#include "core/game/match/Match.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(ReplayStrategy)

bool ReplayStrategy::isReplay() const { return match_->current() && match_->current()->isReplay; }

}  // namespace client
