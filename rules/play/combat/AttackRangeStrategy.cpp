/*
 * Measures the distance between two pieces against the actor's range attributes, and checks
 * separately whether the target blocks the side it faces. inRange() ignores blocking, so a caller
 * that cares must ask isBlocked() too. getReach() and isWithin() split the range test, so that the
 * attributes are read once for many targets.
 */
#include "rules/play/combat/AttackRangeStrategy.h"

#include "rules/play/effects/AttributeProvider.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/RangeStrategy.h"

namespace quill {

INJECTABLE(AttackRangeStrategy)

AttackRangeStrategy::Reach AttackRangeStrategy::getReach(const Piece& actor,
                                                         bool includeMovement) const {
    const std::int32_t range = attributes_->range(actor);
    // The minimum range is dropped here: range 2 with movement 3 gives 0 to 5, both ends included.
    if (includeMovement) return {0, range + attributes_->movement(actor)};
    return {attributes_->minRange(actor), range};
}

bool AttackRangeStrategy::isWithin(const Reach& reach, const Piece& actor, const Piece& target) {
    const std::int32_t distance = RangeStrategy::getRangeDistance(actor, target);
    return distance >= reach.nearest && distance <= reach.farthest;
}

bool AttackRangeStrategy::inRange(const Piece& actor, const Piece& target) const {
    return isWithin(getReach(actor, false), actor, target);
}

bool AttackRangeStrategy::tooFarAway(const Piece& actor, const Piece& target) const {
    return RangeStrategy::getRangeDistance(actor, target) > attributes_->range(actor);
}

bool AttackRangeStrategy::tooClose(const Piece& actor, const Piece& target) const {
    return RangeStrategy::getRangeDistance(actor, target) < attributes_->minRange(actor);
}

bool AttackRangeStrategy::isBlocked(const Piece& actor, const Piece& target) const {
    // The column test needs no lookups, so it runs before the effect query.
    return optimizedIsBlockedByPoints(target, actor->x(), actor->y()) && isBlocking(target);
}

bool AttackRangeStrategy::isBlocking(const Piece& piece) const {
    return content_->definition(piece).block ||
           effects_->has(piece, "block", EffectFilter::NO_AURA);
}

bool AttackRangeStrategy::optimizedIsBlockedByPoints(const Piece& target, std::int32_t x,
                                                     std::int32_t) {
    // With facing 1 on column 4, column 5 is blocked while columns 4 and 3 are not; a facing other
    // than 1 or -1 blocks nothing.
    return target->facing() == 1    ? x > target->x()
           : target->facing() == -1 ? x < target->x()
                                    : false;
}

}  // namespace quill
