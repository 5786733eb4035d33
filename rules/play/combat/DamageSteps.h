#pragma once

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/play/triggers/CastOnDeath.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/actions/DamageGroup.h"

namespace quill {

class ApplyAttackDamage;
class CastBeforeDeath;
class CastOnDamageDealt;
class ModifyDamage;

/// What all damage has in common, be it a strike's, a card's or that of poison.
class DamageSteps {
public:
    /// Takes the health, after what the victims can still do about it. Returns what this changes
    /// for everybody, to be applied when it has been seen.
    Chain<EffectsManager::VitalsByPiece> land(DamageGroupPtr damage);
    /// What it sets off: the deaths, then the damage itself.
    Chain<> settle(DamageGroupPtr damage, CastOnDeath::Options options);

private:
    Inject<ApplyAttackDamage> apply_;
    Inject<CastBeforeDeath> castBeforeDeath_;
    Inject<CastOnDamageDealt> castOnDamageDealt_;
    Inject<CastOnDeath> castOnDeath_;
    Inject<EffectsManager> effects_;
    Inject<ModifyDamage> formula_;
};

}  // namespace quill
