#pragma once

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/actions/DamageGroup.h"

namespace quill {

class EffectsProvider;
class ExecuteSpellsFromList;
class MatchModel;

/// Casts what pieces do in the moment before they die; some leave the board by it.
class CastBeforeDeath {
public:
    Chain<> execute(DamageGroupPtr damage);
    void filterNoLongerExisting(DamageGroup& damage) const;

private:
    /// Those whom the damage will kill.
    Pieces doomed(const DamageGroup& damage) const;

    Inject<EffectsProvider> effects_;
    Inject<ExecuteSpellsFromList> casts_;
    Inject<MatchModel> match_;
};

}  // namespace quill
