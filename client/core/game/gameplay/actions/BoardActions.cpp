/*
 * Lists the ids of the board actions under their keys. Each override ends with IAction::fields,
 * without which the inherited fields would be left out.
 */
#include "core/game/gameplay/actions/BoardActions.h"

namespace client {

void MovementAction::fields(Fields& field) {
    field("unit", unit);
    IAction::fields(field);
}

void AttackAction::fields(Fields& field) {
    field("actor", actor);
    field("target", target);
    IAction::fields(field);
}

void MoveAndAttackAction::fields(Fields& field) {
    field("actor", actor);
    field("target", target);
    IAction::fields(field);
}

}  // namespace client
