#pragma once

#include "base/Inject.h"

namespace quill {

class EffectsProvider;
class MatchModel;
class Spell;
class SpellAction;

/// Gives a card the target that chance picks for it, where it does. Chance comes from the lists
/// that the server dealt for the turn.
class SettleSpellTarget {
public:
    /// False for a random card for which no target is left.
    bool execute(SpellAction& action, const Spell& spell) const;

private:
    bool isRedirected(const SpellAction& action, const Spell& spell) const;
    void redirect(SpellAction& action) const;

    Inject<EffectsProvider> effects_;
    Inject<MatchModel> match_;
};

}  // namespace quill
