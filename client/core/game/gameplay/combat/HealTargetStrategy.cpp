/*
 * Answers with a std::logic_error that names the method, not with a list or a flag.
 * HasTargetsStrategy comes here only after the attack side has given an empty list.
 */
#include "core/game/gameplay/combat/HealTargetStrategy.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(HealTargetStrategy)

bool HealTargetStrategy::canHeal(const Piece&, const Piece&, bool, bool) const {
    throw std::logic_error("not built yet: HealTargetStrategy::canHeal");
}

Pieces HealTargetStrategy::all(const Piece&, bool, const Pieces&) const {
    throw std::logic_error("not built yet: HealTargetStrategy::all");
}

// Throws the same text as the form with candidates above.
Pieces HealTargetStrategy::all(const Piece&, bool) const {
    throw std::logic_error("not built yet: HealTargetStrategy::all");
}

bool HealTargetStrategy::isHealCapable(const Piece&) const {
    throw std::logic_error("not built yet: HealTargetStrategy::isHealCapable");
}

}  // namespace client
