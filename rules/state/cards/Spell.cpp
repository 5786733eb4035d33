/*
 * Reads a card's row and answers questions about its components. Loading first fills the plain
 * fields and then derives from them the target, the `mustHit` flag and the animations by component
 * number. The components themselves don't come from the row's fields, so places and copies depend
 * on the list that the card holds at the time of the call.
 */
#include "rules/state/cards/Spell.h"

#include <algorithm>

#include "base/Split.h"
#include "platform/data/Numbers.h"
#include "rules/state/cards/SpellComponent.h"

namespace quill {

void Spell::fields(Fields& field) {
    field("name", name);
    field("cost", cost);
    field("team", team);
    field("category", category);
    field("spell_type", spell_type);
    field("unitOrBuildingDisplay", unitOrBuildingDisplay);
    field("target_type", target_type);
    field("target_value", target_value);
    field("target_size", target_size);
    field("discard", discard);
    field("heavy", heavy);
    field("alt_art_source", alt_art_source);
    field("graphicOverride", graphicOverride);
    field("spell_animations", spell_animations);
    field("rebound", rebound);
    field("trap", trap);
    field("trapReveal", trapReveal);
    field("mono_faction", mono_faction);
    field("smallArtOffsetX", smallArtOffsetX);
    field("greed", greed);
    field("monster_played", monster_played);
    field("restrictions", restrictions);
    field("textValue", textValue);
    field("abilityText", abilityText);
    field("faction_component", faction_component);
    field("unitType_component", unitType_component);
}

void Spell::load(const json::object& row) {
    ServerLoaded::load(row);
    // Has to follow the base's `load`, which fills the two texts that it reads.
    target = SpellTargetInfo::read(target_type, target_value);
    mustHit = std::ranges::count(split(restrictions, ','), "requireHit") > 0;
    // "number|animation|type|sound", of which the last two may be missing.
    for (const std::string& item : split(spell_animations, ',')) {
        auto parts = split(item, '|');
        // Makes the indexing below valid for short entries: "2|burst" gives component 2 the
        // animation "burst", the default type and no sound.
        parts.resize(4);
        SpellSpriteData& data = animations_[platform::toInt32(parts[0])];
        // Assigned as a whole, so a later entry for the same number replaces the earlier one and
        // keeps nothing of it, not even its type.
        data = {.spell = name, .compNum = platform::toInt32(parts[0]), .animationName = parts[1]};
        if (!parts[2].empty()) data.type = parts[2];
        data.sound = parts[3];
    }
}

const SpellSpriteData* Spell::getAnimationForComp(std::int32_t number) const {
    const auto found = animations_.find(number);
    return found == animations_.end() ? nullptr : &found->second;
}

std::int32_t Spell::getCompOrdinal(const SpellComponent* component) const {
    if (!component) return -1;
    std::int32_t ordinal = 0;
    // The card's own components are matched by identity: an equal one from a copy of the card
    // doesn't count.
    for (const auto& own : components) {
        if (own.get() == component) return ordinal;
        ++ordinal;
    }
    // Conditional components are matched by name, as the card holds only text for them. The count
    // runs on: after two own components and one faction entry, the first creature type entry has
    // place 3.
    for (const auto* conditional : {&faction_component, &unitType_component}) {
        for (const std::string& entry : *conditional) {
            const auto parts = split(entry, ',');
            if (parts.size() > 1 && parts[1] == component->name) return ordinal;
            // An entry without a component name takes a place too, which keeps the places in step
            // with the total in `isLastComp`.
            ++ordinal;
        }
    }
    return -1;
}

bool Spell::isLastComp(const SpellComponent* component) const {
    const std::size_t count =
        components.size() + faction_component.size() + unitType_component.size();
    // Places start at 0, so of three components the last has place 2.
    return getCompOrdinal(component) == static_cast<std::int32_t>(count) - 1;
}

bool Spell::hasTargetValue(std::string_view value) const {
    return hasPart(target_value, ',', value);
}

std::shared_ptr<Spell> Spell::clone() const {
    auto copy = std::make_shared<Spell>(*this);
    // The copy shares the components until each is replaced by its clone. Afterwards
    // `getCompOrdinal` of one card no longer finds the other's among its own.
    for (auto& component : copy->components) component = component->clone();
    return copy;
}

}  // namespace quill
