#include "rules/state/actions/BoardActions.h"

namespace quill {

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

const std::string* actingPiece(const IAction& action) {
    if (const auto* move = dynamic_cast<const MovementAction*>(&action)) return &move->unit;
    if (const auto* attack = dynamic_cast<const AttackAction*>(&action)) return &attack->actor;
    const auto* both = dynamic_cast<const MoveAndAttackAction*>(&action);
    return both ? &both->actor : nullptr;
}

}  // namespace quill
