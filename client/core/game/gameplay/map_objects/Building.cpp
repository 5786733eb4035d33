/*
 * Adds the obstacle flag to the fields that all combat objects share.
 */
#include "core/game/gameplay/map_objects/Building.h"

namespace client {

void Building::fields(Fields& field) {
    ICombatObject::fields(field);
    field("isObstacle", isObstacle);
}

void Building::load(const json::object& row) {
    ICombatObject::load(row);
    // Set after the base load, to overrule what the row gave.
    action_count = 1;
    movement_count = armor = heal = 0;
}

}  // namespace client
