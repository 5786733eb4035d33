#pragma once

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttributeProvider;
class CombatActionStrategy;
class Pathing;
class TargetReticuleStrategy;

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

private:
    Inject<AttributeProvider> attributes_;
    Inject<CombatActionStrategy> actions_;
    Inject<Pathing> pathing_;
    Inject<TargetReticuleStrategy> targets_;
};

}  // namespace quill
