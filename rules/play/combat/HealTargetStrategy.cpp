/*
 * Decides whom a piece can heal and by how much. all filters the candidates through canHeal, which
 * looks at side and state, then at the range, and last asks helps whether the heal would have any
 * use. For that, helps relies on friendsAround and getHealAmount, the same two that DoHeal uses to
 * carry the heal out.
 */
#include "rules/play/combat/HealTargetStrategy.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "platform/data/Numbers.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/RangeStrategy.h"

namespace quill {

INJECTABLE(CanHealStrategy)

bool CanHealStrategy::canSupportCast(const Piece& piece) const {
    const ICombatObject& definition = content_->definition(piece);
    // Stricter than isHealCapable, which accepts any heal other than 0.
    return definition.support_cast || definition.heal > 0;
}

INJECTABLE(HealRangeStrategy)

bool HealRangeStrategy::inMoveAndHealRange(const Piece& actor, const Piece& target) const {
    // With range 2 and movement 3, a friend at distance 5 still passes. No path is looked for, so
    // this alone doesn't prove that the healer gets there.
    return RangeStrategy::getRangeDistance(actor, target) <=
           attributes_->range(actor) + attributes_->movement(actor);
}

bool HealRangeStrategy::inRange(const Piece& actor, const Piece& target,
                                std::optional<std::int32_t> distance) const {
    return distance.value_or(RangeStrategy::getRangeDistance(actor, target)) <=
           attributes_->range(actor);
}

INJECTABLE(HealTargetStrategy)

bool HealTargetStrategy::canHeal(const Piece& actor, const Piece& target, bool ignoreRange,
                                 bool includeMovement) const {
    // A piece can't pick itself as the target, but an area heal on a neighbour can still reach it
    // through friendsAround.
    if (target == actor || target->owner() != actor->owner() || target->isDead() ||
        target->isBuilding()) {
        return false;
    }
    const bool isInRange =
        ignoreRange || (includeMovement ? range_->inMoveAndHealRange(actor, target)
                                        : range_->inRange(actor, target));
    return isInRange && helps(actor, target);
}

Pieces HealTargetStrategy::all(const Piece& actor, bool includeMovement,
                               const Pieces& candidates) const {
    Pieces targets;
    // No actor, or one that can't heal, gives an empty list.
    if (!actor || !isHealCapable(actor)) return targets;
    std::ranges::copy_if(candidates, std::back_inserter(targets), [&](const Piece& target) {
        return canHeal(actor, target, false, includeMovement);
    });
    return targets;
}

Pieces HealTargetStrategy::all(const Piece& actor, bool includeMovement) const {
    return all(actor, includeMovement, match_->boardObjects());
}

bool HealTargetStrategy::isHealCapable(const Piece& piece) const {
    const ICombatObject& definition = content_->definition(piece);
    return definition.support_cast || definition.heal != 0;
}

bool HealTargetStrategy::helps(const Piece& healer, const Piece& target) const {
    const ICombatObject& definition = content_->definition(healer);
    Pieces reached = {target};
    if (effects_->has(healer, "aoeHeal", EffectFilter::ALL)) {
        std::ranges::copy(friendsAround(healer, target), std::back_inserter(reached));
    }
    // Asks for the full heal, also for friends, since only its being above 0 counts here.
    const auto lacks = [&](const Piece& piece) { return getHealAmount(healer, piece) > 0; };
    // A healer with one of these specials may heal even those in full health, as the effects are
    // of use without the heal.
    return definition.hasSpecial("preHealBuff") || definition.hasSpecial("healingBuff") ||
           std::ranges::any_of(reached, lacks);
}

Pieces HealTargetStrategy::friendsAround(const Piece& healer, const Piece& target) const {
    Pieces friends;
    for (const Piece& unit : match_->boardUnits()) {
        if (unit != target && !unit->isDead() && unit->owner() == healer->owner() &&
            RangeStrategy::getAoeDistance(unit, target) <= 1) {
            friends.push_back(unit);
        }
    }
    return friends;
}

std::int32_t HealTargetStrategy::getHealAmount(const Piece& healer, const Piece& target,
                                               double multi) const {
    const std::int32_t full =
        platform::toInt32(std::ceil(content_->definition(healer).heal * multi));
    // Limited to 1, since reductions that add up to 1.4 would otherwise make the heal negative.
    const double reduction = std::min(1.0, effects_->getEffects(target, "reduce_healing"));
    const std::int32_t reduced = platform::toInt32(full - full * reduction);
    // A heal of 7 with multi 0.5 gives 4. A reduction of 0.5 leaves 2, and a healMulti of 1.5
    // makes it 3. If the target lacks only 2, it gets 2.
    const std::int32_t amount =
        platform::toInt32(reduced * effects_->getEffectsMultiplicative(target, "healMulti"));
    // At full health this is 0, by which helps sees that a piece needs nothing.
    return std::min(amount, attributes_->maxHealth(target) - target->health());
}

}  // namespace quill
