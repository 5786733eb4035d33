/*
 * Replaces a strike's damage by the target's whole health when one of the attacker's execute
 * conditions holds. A condition is a string: "1" asks for a damaged target, "gold|5" for one whose
 * card costs at least 5.
 */
#include "rules/play/specials/Execute.h"

#include <algorithm>

#include "platform/data/Numbers.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

INJECTABLE(Execute)

std::int32_t Execute::execute(const Piece& attacker, const Piece& target,
                              std::int32_t damage) const {
    if (target->isBuilding()) return damage;
    const auto conditions =
        effects_->getEffectsWithStringValues(attacker, "execute", EffectFilter::BASIC);
    const bool executed = std::ranges::any_of(
        conditions, [&](const std::string& condition) { return isExecuted(target, condition); });
    // The health replaces the damage even when it is the smaller: damage 9 against health 4
    // becomes 4.
    return executed ? target->health() : damage;
}

bool Execute::isExecuted(const Piece& target, std::string_view condition) const {
    constexpr std::string_view GOLD = "gold";
    if (condition == "1") return isDamaged(target);
    // Without a bar, find() gives npos, which is cut to the length so that the whole string is the
    // name.
    const std::size_t bar = std::min(condition.find('|'), condition.size());
    if (condition.substr(0, bar) != GOLD) return false;
    // For "gold|5" the bar is at 4 and "5" remains. The limit matters when there is no bar, since
    // substr() throws for a start beyond the end.
    const std::string_view gold = condition.substr(std::min(bar + 1, condition.size()));
    return isGoldCostEqualOrGreater(
        target, platform::toInt32(platform::toNumber(gold.substr(0, gold.find('|')))));
}

bool Execute::isDamaged(const Piece& target) const {
    return target->health() < attributes_->maxHealth(target);
}

bool Execute::isGoldCostEqualOrGreater(const Piece& target, std::int32_t gold) const {
    // A piece without a card has no cost and never meets the condition.
    const Spell* card = content_->card(content_->definition(target).spell_display);
    return card && card->cost >= gold;
}

}  // namespace quill
