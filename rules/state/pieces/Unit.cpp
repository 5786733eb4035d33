#include "rules/state/pieces/Unit.h"

#include <algorithm>

#include "base/Split.h"

namespace quill {

void Unit::fields(Fields& field) {
    ICombatObject::fields(field);
    field("movement", movement);
    field("creatureType", creatureType);
    field("awaken", awaken);
    field("monster_played", monster_played);
    field("charge", charge);
    field("drag", drag);
    field("aura_graphic", aura_graphic);
    field("graphic_attack_flyup", graphic_attack_flyup);
    field("graphic_foil", graphic_foil);
    field("sound_override", sound_override);
}

void Unit::load(const json::object& row) {
    ICombatObject::load(row);
    creatureTypes_ = split(creatureType, ',');
}

bool Unit::hasCreatureType(std::string_view type) const {
    return type == "any" || std::ranges::find(creatureTypes_, type) != creatureTypes_.end();
}

}  // namespace quill
