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
class CompGetAllTargets;
class CurrentPlayer;
class MapDimensionsStrategy;
class MatchContent;
class MatchModel;
class MaxGoldStrategy;
class ModifySpellModel;
class PlayerResourceModel;
class Spell;
class SpellComponent;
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
    const Spell* find(std::string_view cardName) const;
    bool canDiscard(const Spell& spell) const;
    bool holds(std::string_view restriction) const;
    bool hasUnits(std::string_view creatureType, std::int32_t count) const;
    /// For cards that aren't aimed at a piece: whether the component could do anything.
    bool hasWork(const SpellComponent& component, std::string_view owner, bool isArea) const;

    Inject<AttributeProvider> attributes_;
    Inject<CompGetAllTargets> componentTargets_;
    Inject<CurrentPlayer> player_;
    Inject<MapDimensionsStrategy> dimensions_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<MaxGoldStrategy> maxGold_;
    Inject<ModifySpellModel> modify_;
    Inject<PlayerResourceModel> resources_;
    Inject<SpellTargetStrategy> targets_;
};

}  // namespace quill
