#pragma once

#include <map>
#include <memory>

#include "base/ServerLoaded.h"
#include "rules/state/cards/SpellComponentTargetData.h"
#include "rules/state/cards/SpellSpriteData.h"

namespace quill {

class SpellComponent;

/// A card: one row of the content table "Spell", with the steps that it takes when it is played.
class Spell : public ServerLoaded {
public:
    void load(const json::object& row) override;

    /// The card's own animation for the component of this number (from 1), or null.
    const SpellSpriteData* getAnimationForComp(std::int32_t number) const;
    /// The component's place, from 0, among the components, then those that depend on a faction,
    /// then those that depend on a creature type; -1 when it isn't the card's.
    std::int32_t getCompOrdinal(const SpellComponent* component) const;
    bool isLastComp(const SpellComponent* component) const;
    bool hasTargetValue(std::string_view value) const;
    /// A copy with components of its own.
    std::shared_ptr<Spell> clone() const;

    std::string name;
    std::int32_t cost = 0;
    std::string team;      // empty for a neutral card
    std::string category;  // how rare it is
    std::string spell_type;
    std::string unitOrBuildingDisplay;
    std::string target_type;
    std::string target_value;
    std::string target_size;
    std::int32_t discard = 0;
    std::string alt_art_source;
    std::string graphicOverride;
    std::string spell_animations;
    bool rebound = false;
    bool heavy = false;  // its units land on whoever stands there
    bool trap = false;
    std::string trapReveal;
    bool mono_faction = false;
    std::int32_t smallArtOffsetX = 0;
    std::string greed;
    std::string monster_played;
    std::string restrictions;
    std::vector<std::string> textValue;  // for the placeholders of the card's text
    std::vector<std::string> abilityText;
    // "faction,component" and "creature type,component".
    std::vector<std::string> faction_component;
    std::vector<std::string> unitType_component;

    // Set by SpellModel.
    std::string shiny_set;  // the base card's name, also for the base card
    std::vector<std::shared_ptr<const SpellComponent>> components;
    std::string teamString;  // `team` or "neutral"
    bool isUnit = false;
    bool mustHit = false;    // "requireHit": played only where it acts on somebody in sight
    SpellTargetInfo target;  // what `target_type` and `target_value` say

protected:
    void fields(Fields& field) override;

private:
    std::map<std::int32_t, SpellSpriteData> animations_;
};

}  // namespace quill
