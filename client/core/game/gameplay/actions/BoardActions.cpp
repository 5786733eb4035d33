#include "core/game/gameplay/actions/BoardActions.h"

#include "platform/data/Json.h"

namespace client {

void MovementAction::fields(Fields& field) {
    field("unit", unit);
    IAction::fields(field);
}

void MovementAction::load(const json::object& data) {
    loadPath(data);
    IAction::load(data);
}

json::object MovementAction::save() const {
    json::object data = IAction::save();
    savePath(data);
    return data;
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

void MoveAndAttackAction::load(const json::object& data) {
    loadPath(data);
    IAction::load(data);
}

json::object MoveAndAttackAction::save() const {
    json::object data = IAction::save();
    savePath(data);
    return data;
}

}  // namespace client
