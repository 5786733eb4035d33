#pragma once

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/actions/Strike.h"

namespace quill {

class ActivateEventSpells;
class CombatObjectModel;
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
    /// Whom the strike has hit, in the order of the hits; also those who have left the board.
    Pieces victims(const Strike& strike) const;

    Inject<ActivateEventSpells> casts_;
    Inject<CombatObjectModel> definitions_;
    Inject<EffectsProvider> effects_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
};

}  // namespace quill
