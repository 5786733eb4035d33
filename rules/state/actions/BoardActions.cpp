#include "rules/state/actions/BoardActions.h"

#include "platform/data/Json.h"
#include "rules/state/map/TileJson.h"

namespace quill {

void PathAction::load(const json::object& data) {
    path_ = readTiles(platform::member(data, "path"));
    IAction::load(data);
}

json::object PathAction::save() const {
    json::object data = IAction::save();
    data["path"] = writeTiles(path_);
    return data;
}

std::optional<Tile> PathAction::getDestination() const {
    return path_.empty() ? std::nullopt : std::optional(path_.back());
}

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
