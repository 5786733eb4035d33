#pragma once

#include "base/Inject.h"
#include "rules/state/cards/PlayerSpell.h"

namespace quill {

class AttributeProvider;
class EffectsManager;
class GetMainBase;
class MatchContent;
class MatchModel;
class PlayerResourceModel;
class Spell;
class SpellAction;

/// Takes from a player what a card costs: gold, the card itself, those discarded for it, and the
/// charges of what made it cheaper. A card that something on the board casts costs charges alone.
class PayForSpell {
public:
    void execute(SpellAction& action, const Spell& spell) const;

private:
    HandCard findInHand(const SpellAction& action) const;
    void discard(const SpellAction& action) const;
    void spendCharges(const SpellAction& action, const Spell& spell) const;

    Inject<AttributeProvider> attributes_;
    Inject<EffectsManager> effects_;
    Inject<GetMainBase> mainBase_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<PlayerResourceModel> resources_;
};

}  // namespace quill
