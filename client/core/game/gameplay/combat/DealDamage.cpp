/*
 * Throws std::logic_error, so ApplyAttackDamage gets no further than the first hit of a group.
 */
#include "core/game/gameplay/combat/DealDamage.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(DealDamage)

void DealDamage::execute(const Piece&, double, bool) {
    throw std::logic_error("not built yet: DealDamage::execute");
}

}  // namespace client
