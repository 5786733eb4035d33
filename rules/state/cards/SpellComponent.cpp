/*
 * Reads one component row into its fields, then works its targeting texts out once into flags, so
 * that later readers need not parse them again.
 */
#include "rules/state/cards/SpellComponent.h"

#include <algorithm>

namespace quill {

void SpellComponent::fields(Fields& field) {
    field("name", name);
    field("handler", handler);
    field("targets", targets);
    field("area", area);
    field("command", command);
    field("v2TargetOptions", v2TargetOptions);
    field("value", values);
    field("modifier", modifiers);
}

void SpellComponent::load(const json::object& row) {
    ServerLoaded::load(row);
    // Comes after the base load, since the three texts must be filled before they are parsed.
    targetCacheData = SpellComponentTargetData::read(area, targets, v2TargetOptions);
}

const std::string& SpellComponent::getValue() const {
    static const std::string NONE;
    return values.empty() ? NONE : values.front();
}

bool SpellComponent::hasModifier(std::string_view modifier) const {
    return std::ranges::find(modifiers, modifier) != modifiers.end();
}

}  // namespace quill
