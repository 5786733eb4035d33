#pragma once

#include "core/game/gameplay/combat/DamageGroup.h"
#include "framework/injector/Inject.h"
#include "framework/util/Chain.h"

namespace client {

class ActivateEventSpells;
class EffectsProvider;
class MatchModel;

/// Casts what pieces do when any unit is damaged.
class CastOnDamageDealt {
public:
    Chain<> execute(DamageGroupPtr damage);

private:
    Inject<ActivateEventSpells> casts_;
    Inject<EffectsProvider> effects_;
    Inject<MatchModel> match_;
};

}  // namespace client
