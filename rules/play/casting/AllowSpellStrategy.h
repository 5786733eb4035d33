#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Inject.h"
#include "rules/state/actions/Refusal.h"
#include "rules/state/cards/PlayerSpell.h"

namespace quill {

class AttributeProvider;
class CardNeeds;
class CurrentPlayer;
class MatchContent;
class PlayerResourceModel;
class SpellTargetStrategy;

/// Whether the player here may play a card of their hand now.
class AllowSpellStrategy {
public:
    /// Whether the card's own conditions hold.
    bool isPassRestrictions(const HandCard& card) const;
    /// Whether there is anything for it to act on.
    bool hasTargets(const HandCard& card) const;
    /// Whether the player can pay for it.
    bool hasCost(const HandCard& card) const;
    /// All of that, and whether it finds room: nothing, or why the card can't be played anywhere.
    std::optional<Refusal> check(const HandCard& card) const;

private:
    Inject<AttributeProvider> attributes_;
    Inject<CardNeeds> needs_;
    Inject<CurrentPlayer> player_;
    Inject<MatchContent> content_;
    Inject<PlayerResourceModel> resources_;
    Inject<SpellTargetStrategy> targets_;
};

}  // namespace quill
