#pragma once

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/DamageGroup.h"
#include "rules/state/actions/IAction.h"

namespace quill {

class CastBeforeDeath;
class CastOnDamageDealt;
class CastOnDeath;
class ChangeHealth;
class DamageDisplay;
class DotsHealthListBuilder;
class EffectsManager;
class MatchModel;
class MatchSounds;

/// The turn's second step: damage over time.
class ApplyDots {
public:
    Chain<ActionEnd> execute(Action action);

private:
    void hurt(const DamageGroup& damage);

    Inject<CastBeforeDeath> castBeforeDeath_;
    Inject<CastOnDamageDealt> castOnDamageDealt_;
    Inject<CastOnDeath> castOnDeath_;
    Inject<ChangeHealth> health_;
    Inject<DamageDisplay> display_;
    Inject<DotsHealthListBuilder> dots_;
    Inject<EffectsManager> effects_;
    Inject<MatchModel> match_;
    Inject<MatchSounds> sounds_;
};

}  // namespace quill
