/*
 * Computes damage numbers and changes no health itself. A strike starts from the attacker's attack
 * damage, goes through ModifyDamage and then through Execute, which may replace the result with
 * the target's current health. A counterattack uses the same formula with the two pieces swapped
 * but skips Execute, so striking back is never a kill shot.
 */
#include "rules/play/combat/AttackDamageStrategy.h"

#include <algorithm>
#include <string_view>

#include "platform/data/Numbers.h"
#include "rules/play/combat/AttackRangeStrategy.h"
#include "rules/play/combat/ModifyDamage.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

/// The kill shot: some attackers take all the health of a unit that is weak, or dear.
class Execute {
public:
    /// The damage as it is, or what kills the target.
    std::int32_t execute(const Piece& attacker, const Piece& target, std::int32_t damage) const;

private:
    bool isExecuted(const Piece& target, std::string_view condition) const;
    bool isDamaged(const Piece& target) const;
    bool isGoldCostEqualOrGreater(const Piece& target, std::int32_t gold) const;

    Inject<AttributeProvider> attributes_;
    Inject<EffectsProvider> effects_;
    Inject<MatchContent> content_;
};

INJECTABLE(Execute)

std::int32_t Execute::execute(const Piece& attacker, const Piece& target,
                              std::int32_t damage) const {
    if (target->isBuilding()) return damage;
    const auto conditions =
        effects_->getEffectsWithStringValues(attacker, "execute", EffectFilter::BASIC);
    // One condition that holds is enough; with none, the damage passes unchanged.
    const bool executed = std::ranges::any_of(
        conditions, [&](const std::string& condition) { return isExecuted(target, condition); });
    // The target's current health replaces the damage even when that was higher: 9 against 3
    // health becomes 3.
    return executed ? target->health() : damage;
}

// A condition is either "1", for a damaged target, or "gold|N", for a target whose card costs at
// least N. Other keywords execute nobody.
bool Execute::isExecuted(const Piece& target, std::string_view condition) const {
    constexpr std::string_view GOLD = "gold";
    if (condition == "1") return isDamaged(target);
    // Without a bar, find() gives npos; min() clamps that to the length, so the whole text is the
    // keyword.
    const std::size_t bar = std::min(condition.find('|'), condition.size());
    if (condition.substr(0, bar) != GOLD) return false;
    // For "gold|5" bar is 4 and this leaves "5"; for plain "gold" the clamp keeps substr() from
    // throwing and leaves an empty text.
    const std::string_view gold = condition.substr(std::min(bar + 1, condition.size()));
    return isGoldCostEqualOrGreater(
        target, platform::toInt32(platform::toNumber(gold.substr(0, gold.find('|')))));
}

bool Execute::isDamaged(const Piece& target) const {
    return target->health() < attributes_->maxHealth(target);
}

bool Execute::isGoldCostEqualOrGreater(const Piece& target, std::int32_t gold) const {
    const Spell* card = content_->card(content_->definition(target).spell_display);
    // A piece with no card behind it has no cost, so it never meets a gold condition.
    return card && card->cost >= gold;
}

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
    // Roles are swapped: the attacked piece must reach its attacker with its own minimum and
    // maximum range.
    if (!range_->inRange(target, attacker)) return NONE;
    const std::int32_t value = getCounterattackValue(target);
    return value <= 0 ? NONE : formula_->modify({.physical = value}, target, attacker);
}

std::int32_t AttackDamageStrategy::getCounterattackValue(const Piece& defender) const {
    const std::int32_t value = attributes_->attackDamage(defender);
    if (value <= 0) return value;
    const auto bonus = platform::toInt32(effects_->getEffects(defender, "retaliateBonus"));
    // The bonus counts in whole multiples of the attack: attack 4 with bonus 1 gives 4 + 4 * 1 =
    // 8.
    return platform::toInt32(value + double(value) * bonus);
}

bool AttackDamageStrategy::hasAttackValue(const Piece& piece) const {
    return attributes_->attackDamage(piece) > 0;
}

}  // namespace quill
