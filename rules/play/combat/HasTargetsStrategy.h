#pragma once

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttackTargetStrategy;
class CombatActionStrategy;
class HealTargetStrategy;

/// Whether a piece still has something to do from where it stands.
class HasTargetsStrategy {
public:
    bool hasTargets(const Piece& piece) const;

private:
    Inject<AttackTargetStrategy> attacks_;
    Inject<CombatActionStrategy> actions_;
    Inject<HealTargetStrategy> heals_;
};

}  // namespace quill
