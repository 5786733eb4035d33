/*
 * Reads the fixed values of a piece from its content row and answers questions about its specials.
 * fields() ties columns to members; load() then repairs the scale and splits the combined synergy
 * column. Specials and their values are two lists that belong together by place, so the lookups
 * first find a place and then read the value through specialValueByIndexAsString(), which holds
 * the bounds checks.
 */
#include "rules/state/pieces/ICombatObject.h"

#include <algorithm>

#include "base/Split.h"
#include "platform/data/Numbers.h"

namespace quill {

void ICombatObject::fields(Fields& field) {
    field("name", name);
    field("spell_display", spell_display);
    field("health", health);
    field("physical_damage", physical_damage);
    field("magic_damage", magic_damage);
    field("armor", armor);
    field("armorV2", armorV2);
    field("resist", resist);
    field("heal", heal);
    field("action_count", action_count);
    field("movement_count", movement_count);
    field("max_range", max_range);
    field("min_range", min_range);
    field("support_cast", support_cast);
    field("first_strike", first_strike);
    field("block", block);
    field("lifesteal", lifesteal);
    field("main_base", main_base);
    field("combo", combo);
    field("comboTarget", comboTarget);
    field("victory_rush", victory_rush);
    field("aura", aura);
    field("last_will_proc", last_will_proc);
    // The texts are the column names of the row, so they stay as they are even where the member
    // has a plural name.
    field("castOnSummon", castOnSummons);
    field("initiative", initiatives);
    field("last_will", last_wills);
    field("bonus", bonuses);
    field("bonusCreatureType", bonusCreatureTypes);
    field("bonusCondition", bonusConditions);
    field("bonusExtend", bonusExtenders);
    field("playerEffect", playerEffects_);
    field("special", specials_);
    field("special_value", specialValues_);
    field("synergy_bonus_type", synergy_bonus_type);
    field("synergy_bonus_effect", synergy_bonus_effect);
    field("synergy_bonus", synergyBonus_);
    field("graphicOverride", graphicOverride);
    field("graphic_shadow_x", graphic_shadow_x);
    field("spriteScale", spriteScale);
    field("spriteScaleOffset", spriteScaleOffset);
    field("spriteScaleShadowOffset", spriteScaleShadowOffset);
}

void ICombatObject::load(const json::object& row) {
    ServerLoaded::load(row);
    if (!platform::isOn(spriteScale)) spriteScale = 1;
    // Without the combined column, the type and the effect keep what their own columns gave.
    if (synergyBonus_.empty()) return;
    // The combined column wins over the separate ones: "a,b" gives type "a" and effect "b", while
    // "a" alone empties the effect. Further parts are ignored.
    const auto parts = split(synergyBonus_, ',');
    synergy_bonus_type = parts[0];
    synergy_bonus_effect = parts.size() > 1 ? parts[1] : "";
}

bool ICombatObject::hasSpecial(std::string_view special) const {
    return std::ranges::find(specials_, special) != specials_.end();
}

double ICombatObject::specialValue(std::string_view special) const {
    return platform::toNumber(specialValueAsString(special));
}

const std::string& ICombatObject::specialValueAsString(std::string_view special) const {
    const auto found = std::ranges::find(specials_, special);
    // For an unknown special the place equals the size of the list, which the bounds check below
    // answers with an empty text.
    return specialValueByIndexAsString(found - specials_.begin());
}

std::vector<std::string> ICombatObject::specialValues(std::string_view special) const {
    std::vector<std::string> values;
    for (std::size_t i = 0; i < specials_.size(); ++i) {
        // A special without a value adds an empty text, so the result has one entry for each time
        // the name is listed: specials a, b, a with values 1, 2 give "1" and "" for a.
        if (specials_[i] == special) values.push_back(specialValueByIndexAsString(i));
    }
    return values;
}

const std::string& ICombatObject::specialValueByIndexAsString(std::size_t index) const {
    // Static, so that the returned reference outlives the call.
    static const std::string NONE;
    // Both sizes are checked because the list of values may be shorter than that of the specials.
    return index < specials_.size() && index < specialValues_.size() ? specialValues_[index] : NONE;
}

}  // namespace quill
