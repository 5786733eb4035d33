/*
 * Declares the step that ApplyDots.cpp carries out, with execute as the only way in and the
 * injected services as its only fields.
 */
#pragma once

#include "core/game/gameplay/actions/ActionEnd.h"
#include "core/game/gameplay/actions/IAction.h"
#include "core/game/gameplay/combat/DamageGroup.h"
#include "framework/injector/Inject.h"
#include "framework/util/Chain.h"

namespace client {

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
    // SKIPPED when no damage qualifies, else COMPLETE after the last cast.
    Chain<ActionEnd> execute(Action action);

private:
    // Must run between the two health snapshots that execute takes.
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

}  // namespace client
