/*
 * Decides whom a piece may attack. canAttack() for one pair and all() for a list both end in
 * isTarget(), which rules out the dead and the actor's own side, then tests reach, hiding, earlier
 * targets and immunity. all() works out the reach and the repeat rule once and shares them across
 * the candidates. moveAttackTiles() stands apart: it marks tiles by distance, without regard to
 * targets, blocking or minimum range.
 */
#include "rules/play/combat/AttackTargetStrategy.h"

#include <algorithm>
#include <iterator>

#include "rules/play/combat/AttackDamageStrategy.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/effects/CombatActionModel.h"
#include "rules/play/effects/StealthDisplayStrategy.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/RangeStrategy.h"

namespace quill {

INJECTABLE(AttackTargetStrategy)

bool AttackTargetStrategy::hasStealth(const Piece& target) const {
    return effects_->has(target, "stealth2");
}

bool AttackTargetStrategy::canAttack(const Piece& actor, const Piece& target,
                                     bool forbidPrevTargets, bool ignoreRange,
                                     bool includeMovement) const {
    // Without a reach, isInReach() is skipped as a whole, so blocking and stealth at a distance
    // don't count either.
    if (ignoreRange) return isTarget(actor, target, forbidPrevTargets, nullptr);
    const auto reach = range_->getReach(actor, includeMovement);
    return isTarget(actor, target, forbidPrevTargets, &reach);
}

bool AttackTargetStrategy::isTarget(const Piece& actor, const Piece& target, bool forbidPrevTargets,
                                    const AttackRangeStrategy::Reach* reach) const {
    if (target->isDead() || target->owner() == actor->owner()) return false;
    // First what costs least.
    if (reach && !isInReach(actor, target, *reach)) return false;
    if (stealth_->isHiddenUnit(target)) return false;
    if (forbidPrevTargets && actions_->hasAttackedTarget(actor->id(), target->id())) return false;
    return !isImmune(actor, target);
}

bool AttackTargetStrategy::isInReach(const Piece& actor, const Piece& target,
                                     const AttackRangeStrategy::Reach& reach) const {
    // A piece with stealth2 can be attacked only from a distance of 1 or less, even by an actor
    // with a longer range.
    return AttackRangeStrategy::isWithin(reach, actor, target) &&
           !range_->isBlocked(actor, target) &&
           (RangeStrategy::getRangeDistance(actor, target) <= 1 || !hasStealth(target));
}

bool AttackTargetStrategy::isImmune(const Piece& actor, const Piece& target) const {
    if (effects_->has(target, "immunity")) return true;
    if (!content_->definition(target).main_base) return false;
    // Only a main base gets this far. With noRampageOnCastle set, an actor with rampage may strike
    // it as its first action, but not after.
    return effects_->has(actor, "noAttackCastle") ||
           (actions_->getActionCount(actor->id()) > 0 && effects_->has(actor, "rampage") &&
            content_->flag("noRampageOnCastle"));
}

bool AttackTargetStrategy::isForbidPrevTargets(const Piece& piece) const {
    // With 3 attacks this holds once 2 actions are done, so the ban covers the last one; with 1
    // attack it holds from the start.
    const bool isLast = actions_->getActionCount(piece->id()) > attributes_->attackCount(piece) - 2;
    return isLast && (effects_->has(piece, "forbidPrevTargets") || effects_->has(piece, "rampage"));
}

Pieces AttackTargetStrategy::all(const Piece& actor, bool includeMovement,
                                 const Pieces& candidates) const {
    Pieces targets;
    // A missing piece, or one without attack damage, gets an empty list.
    if (!actor || !damage_->hasAttackValue(actor)) return targets;
    const bool forbidPrevTargets = isForbidPrevTargets(actor);
    const auto reach = range_->getReach(actor, includeMovement);
    std::ranges::copy_if(candidates, std::back_inserter(targets), [&](const Piece& target) {
        return isTarget(actor, target, forbidPrevTargets, &reach);
    });
    return targets;
}

Pieces AttackTargetStrategy::all(const Piece& actor, bool includeMovement) const {
    return all(actor, includeMovement, match_->boardObjects());
}

BooleanMap2D AttackTargetStrategy::moveAttackTiles(const Piece& piece) const {
    BooleanMap2D tiles;
    if (!piece || !damage_->hasAttackValue(piece)) return tiles;
    const bool isHorizontal =
        effects_->getEffects(piece, "horizontalMove", EffectFilter::BASIC) > 0;
    const std::int32_t range = attributes_->nextTurnRange(piece);
    // Assumes that all moves are spent before the strike: range 1, movement 2 and 2 moves give 1 +
    // 2 * 2 = 5.
    const std::int32_t reach =
        range + attributes_->nextTurnMovement(piece) * attributes_->nextTurnMoveCount(piece);
    for (std::int32_t x = piece->x() - reach; x <= piece->x() + reach; ++x) {
        for (std::int32_t y = piece->y() - reach; y <= piece->y() + reach; ++y) {
            // With horizontalMove, moving doesn't bring other rows closer, so rows farther off
            // than the range alone are left out.
            const bool isReached =
                !(isHorizontal && std::abs(y - piece->y()) > range) &&
                RangeStrategy::getRangeDistanceByPoints(piece->tile(), {x, y}) <= reach;
            // Near an edge x and y can lie outside the board, hence setIfValid().
            tiles.setIfValid(isReached, x, y);
        }
    }
    return tiles;
}

}  // namespace quill
