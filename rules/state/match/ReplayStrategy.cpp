/*
 * Reads the replay flag of the current match; without a match the answer is false.
 */
#include "rules/state/match/ReplayStrategy.h"

#include "rules/state/match/Match.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(ReplayStrategy)

bool ReplayStrategy::isReplay() const { return match_->current() && match_->current()->isReplay; }

}  // namespace quill
