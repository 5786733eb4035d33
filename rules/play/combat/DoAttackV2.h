#pragma once

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/actions/Strike.h"

namespace quill {

class AttackPriority;
class MatchModel;
class PlanStrike;
class StrikeDisplay;
class StrikeSteps;

/// An attack in which the quicker piece strikes first. Each strike is complete in itself, and the
/// second begins when the first has ended.
class DoAttackV2 {
public:
    Chain<> execute(Action action, Piece attacker, Piece target);

private:
    Chain<> carryOut(Strike strike);
    /// Over at once when the target can't.
    Chain<> strikeBack(Strike strike);

    Inject<AttackPriority> priority_;
    Inject<MatchModel> match_;
    Inject<PlanStrike> plan_;
    Inject<StrikeDisplay> display_;
    Inject<StrikeSteps> steps_;
};

}  // namespace quill
