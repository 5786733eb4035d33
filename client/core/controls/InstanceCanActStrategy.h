#pragma once

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttributeProvider;
class CombatActionStrategy;
class GameActionAuthorizer;
class Pathing;
class TargetReticuleStrategy;
class UserSettings;

/// Whether a piece has something left to do in this turn, as its figure and the reminder to end the
/// turn show it.
class InstanceCanActStrategy {
public:
    /// Whether it has moved or acted.
    bool hasUsedActions(const Piece& piece) const;
    /// Whether there is a tile to go to.
    bool canMove(const Piece& piece) const;
    /// Whether there is somebody to attack or heal from where it stands.
    bool canAttack(const Piece& piece) const;
    bool canAct(const Piece& piece) const { return canMove(piece) || canAttack(piece); }

    enum class Mark { NONE, CAN_ACT, SPENT, CAN_ONLY_WALK };
    /// What the figure tells of that, as far as the player wants to see it.
    Mark getMark(const Piece& piece) const;

private:
    Inject<AttributeProvider> attributes_;
    Inject<CombatActionStrategy> actions_;
    Inject<GameActionAuthorizer> authorizer_;
    Inject<Pathing> pathing_;
    Inject<TargetReticuleStrategy> targets_;
    Inject<UserSettings> settings_;
};

}  // namespace quill
