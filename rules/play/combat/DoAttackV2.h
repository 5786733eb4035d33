#pragma once

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/actions/Strike.h"

namespace quill {

class AttackDamageStrategy;
class AttackPriority;
class AttackSyncWhenBuildingDestroyed;
class Backlash;
class CastOnDamageDealt;
class CombatActionModel;
class CombatAnimator;
class DamageDisplay;
class MatchContent;
class MatchModel;
class PostAttackSpecials;
class SetFacingFromAttack;
class StrikeSteps;

/// An attack in which the quicker piece strikes first. Each strike is complete in itself, and the
/// second begins when the first has ended.
class DoAttackV2 {
public:
    Chain<> execute(Action action, Piece attacker, Piece target);

private:
    Chain<> attackerStrikes(Strike strike);
    /// Over at once when it can't.
    Chain<> targetStrikesBack(Strike strike);
    Strike createStrike(const Action& action, const Piece& attacker, const Piece& target) const;
    bool canStrike(const Piece& attacker, const Piece& target) const;

    Inject<CombatActionModel> actions_;
    Inject<CombatAnimator> animator_;
    Inject<Backlash> backlash_;
    Inject<AttackSyncWhenBuildingDestroyed> buildings_;
    Inject<CastOnDamageDealt> castOnDamageDealt_;
    Inject<AttackDamageStrategy> damage_;
    Inject<DamageDisplay> display_;
    Inject<MatchContent> content_;
    Inject<SetFacingFromAttack> facing_;
    Inject<MatchModel> match_;
    Inject<PostAttackSpecials> postAttack_;
    Inject<AttackPriority> priority_;
    Inject<StrikeSteps> steps_;
};

}  // namespace quill
