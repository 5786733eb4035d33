#include "core/game/gameplay/combat/ApplyAttackDamage.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(ApplyAttackDamage)

void ApplyAttackDamage::applyWithoutDisplay(const DamageGroup&) {
    throw std::logic_error("not built yet: ApplyAttackDamage::applyWithoutDisplay");
}

}  // namespace client
