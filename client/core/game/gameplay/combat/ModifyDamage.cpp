/*
 * Registers ModifyDamage with the injector; its five methods each throw a std::logic_error that
 * carries the method's name, so none returns a number or changes a DamageGroup.
 */
#include "core/game/gameplay/combat/ModifyDamage.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(ModifyDamage)

std::int32_t ModifyDamage::modify(const Strike&, const Piece&, const Piece&, std::int32_t) const {
    throw std::logic_error("not built yet: ModifyDamage::modify");
}

std::int32_t ModifyDamage::modifyForTargetOnly(const Strike&, const Piece&, std::int32_t) const {
    throw std::logic_error("not built yet: ModifyDamage::modifyForTargetOnly");
}

std::int32_t ModifyDamage::applyArmor(const Piece&, std::int32_t) const {
    throw std::logic_error("not built yet: ModifyDamage::applyArmor");
}

std::int32_t ModifyDamage::applyResist(const Piece&, std::int32_t) const {
    throw std::logic_error("not built yet: ModifyDamage::applyResist");
}

// StrikeSteps::land calls this as its first step, before the casts that precede death and before
// health changes.
void ModifyDamage::activateResolves(DamageGroup&) const {
    throw std::logic_error("not built yet: ModifyDamage::activateResolves");
}

}  // namespace client
