/*
 * Reads the replay flag of the current match; without a match it is false.
 */
#include "rules/match/ReplayStrategy.h"

#include "rules/match/Match.h"
#include "rules/match/MatchModel.h"

namespace quill {

INJECTABLE(ReplayStrategy)

bool ReplayStrategy::isReplay() const { return match_->current() && match_->current()->isReplay; }

}  // namespace quill
