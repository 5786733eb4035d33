#pragma once

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/state/actions/Strike.h"

namespace quill {

class AttackSyncWhenBuildingDestroyed;
class CastOnDamageDealt;
class CastOnDeath;
class CombatActionModel;
class DamageSteps;
class EffectsManager;
class PostAttackSpecials;

/// What a strike does, in this order. That of the attacker does more than that with which its
/// target strikes back.
class StrikeSteps : public BusListener {
public:
    Chain<> land(Strike strike);
    /// Once everybody has seen the damage.
    Chain<> castSpecials(Strike strike);
    Chain<> castOnDeath(Strike strike);
    Chain<> castOnDamage(Strike strike);

private:
    Inject<AttackSyncWhenBuildingDestroyed> buildings_;
    Inject<CastOnDamageDealt> castOnDamageDealt_;
    Inject<CastOnDeath> castOnDeath_;
    Inject<CombatActionModel> actions_;
    Inject<DamageSteps> damage_;
    Inject<EffectsManager> effects_;
    Inject<PostAttackSpecials> specials_;
};

}  // namespace quill
