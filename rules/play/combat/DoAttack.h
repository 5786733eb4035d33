#pragma once

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/state/actions/Strike.h"

namespace quill {

class AttackDamageStrategy;
class AttackPriority;
class AttackSyncWhenBuildingDestroyed;
class Backlash;
class CastOnDamageDealt;
class CastSpellOnHit;
class CombatActionModel;
class CombatAnimator;
class DamageDisplay;
class DoAttackV2;
class EffectsManager;
class EffectsProvider;
class MatchModel;
class ModifySpellModel;
class PostAttackSpecials;
class SetFacingFromAttack;
class StrikeSteps;

/// A piece attacks another, which strikes back in the same moment. Where one of them is quicker,
/// the strikes follow each other, as DoAttackV2 says.
class DoAttack : public BusListener {
public:
    Chain<> execute(Action action, Piece attacker, Piece target);

private:
    Chain<> attack(Action action, Piece attacker, Piece target);
    Chain<> exchange(Strike strike);
    Strike begin(const Action& action, const Piece& attacker, const Piece& target);
    void removeStealth(const Piece& attacker);
    Chain<> showDamage(Strike strike, Strike counter);

    Inject<CombatActionModel> actions_;
    Inject<CombatAnimator> animator_;
    Inject<Backlash> backlash_;
    Inject<AttackSyncWhenBuildingDestroyed> buildings_;
    Inject<ModifySpellModel> cards_;
    Inject<CastOnDamageDealt> castOnDamageDealt_;
    Inject<CastSpellOnHit> castOnHit_;
    Inject<AttackDamageStrategy> damage_;
    Inject<DamageDisplay> display_;
    Inject<EffectsProvider> effects_;
    Inject<EffectsManager> effectsManager_;
    Inject<SetFacingFromAttack> facing_;
    Inject<MatchModel> match_;
    Inject<DoAttackV2> oneAfterTheOther_;
    Inject<PostAttackSpecials> postAttack_;
    Inject<AttackPriority> priority_;
    Inject<StrikeSteps> steps_;
};

}  // namespace quill
