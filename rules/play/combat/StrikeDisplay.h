#pragma once

#include <vector>

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/actions/Strike.h"

namespace quill {

class AttackDrag;
class CombatAnimator;
class DamageDisplay;
class FigureMotion;
class KnockbackFromAttack;
class MatchModel;

/// Shows strikes, and moves those whom they throw about.
class StrikeDisplay {
public:
    /// Up to the impact. An attacker may pull its target closer.
    Chain<> blow(Strike strike);
    /// What strikes of one moment have done.
    Chain<> impact(std::vector<Strike> strikes);

private:
    Inject<AttackDrag> drag_;
    Inject<CombatAnimator> animator_;
    Inject<DamageDisplay> damage_;
    Inject<FigureMotion> figures_;
    Inject<KnockbackFromAttack> knockback_;
    Inject<MatchModel> match_;
};

}  // namespace quill
