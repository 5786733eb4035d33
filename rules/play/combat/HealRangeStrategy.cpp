/*
 * Compares the distance between two pieces with the healer's range, adding its movement where it
 * may walk first.
 */
#include "rules/play/combat/HealRangeStrategy.h"

#include "rules/play/effects/AttributeProvider.h"
#include "rules/state/pieces/RangeStrategy.h"

namespace quill {

INJECTABLE(HealRangeStrategy)

bool HealRangeStrategy::inMoveAndHealRange(const Piece& actor, const Piece& target) const {
    return RangeStrategy::getRangeDistance(actor, target) <=
           attributes_->range(actor) + attributes_->movement(actor);
}

bool HealRangeStrategy::inRange(const Piece& actor, const Piece& target,
                                std::optional<std::int32_t> distance) const {
    // The argument of value_or is evaluated even when a distance is given, so both pieces must be
    // valid anyway.
    return distance.value_or(RangeStrategy::getRangeDistance(actor, target)) <=
           attributes_->range(actor);
}

}  // namespace quill
