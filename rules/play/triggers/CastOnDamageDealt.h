#pragma once

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/actions/DamageGroup.h"

namespace quill {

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

}  // namespace quill
