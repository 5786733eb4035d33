/*
 * Answers each question about targets by throwing std::logic_error with the name of the method.
 * Both forms of all() throw the same text, so the message alone doesn't tell which one was called.
 */
#include "core/game/gameplay/combat/AttackTargetStrategy.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(AttackTargetStrategy)

bool AttackTargetStrategy::canAttack(const Piece&, const Piece&, bool, bool, bool) const {
    throw std::logic_error("not built yet: AttackTargetStrategy::canAttack");
}

Pieces AttackTargetStrategy::all(const Piece&, bool, const Pieces&) const {
    throw std::logic_error("not built yet: AttackTargetStrategy::all");
}

// HasTargetsStrategy::hasTargets() calls this form, with includeMovement left at false, so the
// exception passes through it for a piece that still has an action.
Pieces AttackTargetStrategy::all(const Piece&, bool) const {
    throw std::logic_error("not built yet: AttackTargetStrategy::all");
}

bool AttackTargetStrategy::isForbidPrevTargets(const Piece&) const {
    throw std::logic_error("not built yet: AttackTargetStrategy::isForbidPrevTargets");
}

bool AttackTargetStrategy::hasStealth(const Piece&) const {
    throw std::logic_error("not built yet: AttackTargetStrategy::hasStealth");
}

BooleanMap2D AttackTargetStrategy::moveAttackTiles(const Piece&) const {
    throw std::logic_error("not built yet: AttackTargetStrategy::moveAttackTiles");
}

}  // namespace client
