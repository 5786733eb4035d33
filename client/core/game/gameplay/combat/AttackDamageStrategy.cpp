/*
 * Each damage question ends in a std::logic_error whose text names the method. No number comes
 * back, neither a zero nor the -1 that means no counterattack, so a caller must not count on a
 * default value.
 */
#include "core/game/gameplay/combat/AttackDamageStrategy.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(AttackDamageStrategy)

std::int32_t AttackDamageStrategy::getAttackDamage(const Piece&, const Piece&, std::int32_t) const {
    throw std::logic_error("not built yet: AttackDamageStrategy::getAttackDamage");
}

std::int32_t AttackDamageStrategy::getAreaDamage(const Piece&, const Piece&, std::int32_t) const {
    throw std::logic_error("not built yet: AttackDamageStrategy::getAreaDamage");
}

std::int32_t AttackDamageStrategy::getCounterattackDamage(const Piece&, const Piece&) const {
    throw std::logic_error("not built yet: AttackDamageStrategy::getCounterattackDamage");
}

bool AttackDamageStrategy::hasAttackValue(const Piece&) const {
    throw std::logic_error("not built yet: AttackDamageStrategy::hasAttackValue");
}

}  // namespace client
