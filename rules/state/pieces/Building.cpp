/*
 * Adds the obstacle flag to the fields of a piece and overrides some of the loaded values.
 */
#include "rules/state/pieces/Building.h"

namespace quill {

void Building::fields(Fields& field) {
    ICombatObject::fields(field);
    field("isObstacle", isObstacle);
}

void Building::load(const json::object& row) {
    // The base fills the fields that are set below, so it must come first: a row with an
    // action_count of 3 still ends with 1.
    ICombatObject::load(row);
    action_count = 1;
    movement_count = armor = heal = 0;
}

}  // namespace quill
