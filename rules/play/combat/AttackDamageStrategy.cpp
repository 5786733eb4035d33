#include "rules/play/combat/AttackDamageStrategy.h"

#include "platform/data/Numbers.h"
#include "rules/play/combat/AttackRangeStrategy.h"
#include "rules/play/combat/ModifyDamage.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/specials/Execute.h"

namespace quill {

INJECTABLE(AttackDamageStrategy)

std::int32_t AttackDamageStrategy::getAttackDamage(const Piece& attacker, const Piece& target,
                                                   std::int32_t multi) const {
    const std::int32_t damage = formula_->modify({.physical = attributes_->attackDamage(attacker)},
                                                 attacker, target, multi);
    return execute_->execute(attacker, target, damage);
}

std::int32_t AttackDamageStrategy::getAreaDamage(const Piece& attacker, const Piece& target,
                                                 std::int32_t multi) const {
    return getAttackDamage(attacker, target, multi);
}

std::int32_t AttackDamageStrategy::getCounterattackDamage(const Piece& attacker,
                                                          const Piece& target) const {
    constexpr std::int32_t NONE = -1;
    if (effects_->has(target, "no_retaliate", EffectFilter::ALL)) return NONE;
    if (!range_->inRange(target, attacker)) return NONE;
    const std::int32_t value = getCounterattackValue(target);
    return value <= 0 ? NONE : formula_->modify({.physical = value}, target, attacker);
}

std::int32_t AttackDamageStrategy::getCounterattackValue(const Piece& defender) const {
    const std::int32_t value = attributes_->attackDamage(defender);
    if (value <= 0) return value;
    const auto bonus = platform::toInt32(effects_->getEffects(defender, "retaliateBonus"));
    return platform::toInt32(value + double(value) * bonus);
}

bool AttackDamageStrategy::hasAttackValue(const Piece& piece) const {
    return attributes_->attackDamage(piece) > 0;
}

}  // namespace quill
