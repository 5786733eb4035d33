/*
 * Works out what a target takes from a strike, and lets resolve save a piece from death. modify
 * and modifyForTargetOnly first ask isHeldOff, then add up the parts in whatGetsThrough; only
 * modify looks at the attacker too, for the bonus against frozen targets. activateResolves comes
 * later, when DamageSteps::land is about to take the health, and rewrites amounts in the finished
 * group.
 */
#include "rules/play/combat/ModifyDamage.h"

#include <algorithm>

#include "platform/data/Numbers.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/effects/FrozenStrategy.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/state/actions/DamageGroup.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(ModifyDamage)

std::int32_t ModifyDamage::modify(const Strike& strike, const Piece& attacker, const Piece& target,
                                  std::int32_t multi) const {
    // Returns before the bonus is added, so an immune target doesn't take that either.
    if (isHeldOff(strike, target)) return 0;
    return whatGetsThrough(strike, target, multi) + bonusAgainstFrozen(attacker, target);
}

std::int32_t ModifyDamage::modifyForTargetOnly(const Strike& strike, const Piece& target,
                                               std::int32_t multi) const {
    return isHeldOff(strike, target) ? 0 : whatGetsThrough(strike, target, multi);
}

std::int32_t ModifyDamage::whatGetsThrough(const Strike& strike, const Piece& target,
                                           std::int32_t multi) const {
    // Armor, resist and multi leave the pure part alone. With physical 5, magic 4, pure 2, armor
    // 2, resist 6 and all factors 1, this is 3 + 1 + 2 = 6.
    return physicalPart(strike.physical, target, multi) + magicPart(strike.magic, target, multi) +
           strike.pure;
}

bool ModifyDamage::isHeldOff(const Strike& strike, const Piece& target) const {
    return strike.magic + strike.physical + strike.pure == 0 || ownEffect(target, "immunity") != 0;
}

std::int32_t ModifyDamage::physicalPart(std::int32_t damage, const Piece& target,
                                        std::int32_t multi) const {
    return applyArmor(target, scaled(damage, target, multi, "damageTakenPhysical"));
}

std::int32_t ModifyDamage::magicPart(std::int32_t damage, const Piece& target,
                                     std::int32_t multi) const {
    // The shield stops the magic part alone; physical and pure damage still get through.
    if (damage == 0 || ownEffect(target, "rainbow_shield") != 0) return 0;
    return applyResist(target, scaled(damage, target, multi, "damageTakenMagic"));
}

std::int32_t ModifyDamage::scaled(std::int32_t damage, const Piece& target, std::int32_t multi,
                                  std::string_view factorKind) const {
    if (damage == 0) return 0;
    // Multiplied as double, because the product of two int32 values could overflow.
    const std::int32_t raised = platform::toInt32(double(damage) * multi);
    return platform::toInt32(raised * effects_->getEffectsMultiplicative(target, factorKind));
}

// What gets through at all does at least 1.
std::int32_t ModifyDamage::applyArmor(const Piece& piece, std::int32_t damage) const {
    // A part that is 0 stays 0 and isn't raised to the minimum. 2 damage against armor 5 does 1.
    return damage == 0 ? 0 : std::max(damage - attributes_->armor(piece), 1);
}

std::int32_t ModifyDamage::applyResist(const Piece& piece, std::int32_t damage) const {
    return damage == 0 ? 0 : std::max(damage - attributes_->resist(piece), 1);
}

std::int32_t ModifyDamage::bonusAgainstFrozen(const Piece& attacker, const Piece& target) const {
    const std::int32_t bonus = platform::toInt32(
        effects_->getEffects(attacker, "freezeDamageBonus", EffectFilter::NO_AURA));
    // The bonus is added after armor and resist, so neither lessens it.
    return bonus > 0 && FrozenStrategy::isFrozen(target) ? bonus : 0;
}

std::int32_t ModifyDamage::ownEffect(const Piece& piece, std::string_view kind) const {
    return platform::toInt32(effects_->getEffects(piece, kind, EffectFilter::BASIC));
}

void ModifyDamage::activateResolves(DamageGroup& damage) const {
    for (const DamageInstance& hit : damage.all()) {
        const Piece& piece = hit.piece;
        // These are the armor points that DealDamage uses up, not the attribute that applyArmor
        // subtracts.
        const std::int32_t points = piece->health() + piece->armor;
        // Steps in only for damage that would kill, which includes damage equal to the points.
        // With 3 health and 2 armor, 7 damage is cut to 4 and leaves 1 health.
        if (points > hit.damage || !effects_->has(piece, "resolve")) continue;
        damage.update(piece, points - 1);
        // Only a mark is set here, and a building doesn't get it.
        piece->consumeResolve = !piece->isBuilding();
        animator_->playAnimation({.name = "defense-buff"}, {piece->tile()}, {});
    }
}

}  // namespace quill
