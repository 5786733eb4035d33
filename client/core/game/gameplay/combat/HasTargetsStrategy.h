#pragma once

#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/injector/Inject.h"

namespace client {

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

}  // namespace client
