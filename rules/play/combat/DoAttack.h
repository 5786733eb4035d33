#pragma once

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/state/actions/Strike.h"

namespace quill {

class AttackPriority;
class CastSpellOnHit;
class DoAttackV2;
class MatchModel;
class PlanStrike;
class StrikeDisplay;
class StrikeSteps;

/// A piece attacks another, which strikes back in the same moment. Where one of them is quicker,
/// the strikes follow each other, as DoAttackV2 says.
class DoAttack : public BusListener {
public:
    Chain<> execute(Action action, Piece attacker, Piece target);

private:
    Chain<> attack(Action action, Piece attacker, Piece target);
    Chain<> exchange(Strike strike);

    Inject<AttackPriority> priority_;
    Inject<CastSpellOnHit> castOnHit_;
    Inject<DoAttackV2> oneAfterTheOther_;
    Inject<MatchModel> match_;
    Inject<PlanStrike> plan_;
    Inject<StrikeDisplay> display_;
    Inject<StrikeSteps> steps_;
};

}  // namespace quill
