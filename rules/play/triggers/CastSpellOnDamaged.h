#pragma once

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/actions/Strike.h"

namespace quill {

class ActivateEventSpells;
class EffectsProvider;
class MatchContent;
class MatchModel;

/// Casts what follows from damage that a strike has done.
class CastSpellOnDamaged {
public:
    /// What the attacker casts on everybody whom it has damaged, and perhaps its combos.
    Chain<> execute(Strike strike);
    /// What the damaged turn against their attacker.
    Chain<> onAttacker(Strike strike);
    /// What the damaged cast on themselves.
    Chain<> onSelfAfterAttack(Strike strike);

private:
    Chain<> onDamaged(Strike strike);
    Chain<> combos(Strike strike);

    Inject<ActivateEventSpells> casts_;
    Inject<EffectsProvider> effects_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
};

}  // namespace quill
