/*
 * Finds the pieces that an actor may heal. Both forms of all end in canHeal for each candidate,
 * after a check that the actor can heal in the first place.
 */
#include "rules/combat/HealTargetStrategy.h"

#include <algorithm>
#include <iterator>

#include "rules/combat/HealRangeStrategy.h"
#include "rules/match/MatchModel.h"
#include "rules/pieces/CombatObjectModel.h"
#include "rules/pieces/ICombatObject.h"
#include "rules/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(HealTargetStrategy)

bool HealTargetStrategy::canHeal(const Piece& actor, const Piece& target, bool ignoreRange,
                                 bool includeMovement) const {
    // Both pieces must exist here, as neither is checked for null. Whether the actor is able to
    // heal isn't asked either; all does that.
    if (target == actor || target->owner() != actor->owner() || target->isDead() ||
        target->isBuilding()) {
        return false;
    }
    // Wins over includeMovement: with ignoreRange set, neither range is looked at.
    if (ignoreRange) return true;
    return includeMovement ? range_->inMoveAndHealRange(actor, target)
                           : range_->inRange(actor, target);
}

Pieces HealTargetStrategy::all(const Piece& actor, bool includeMovement,
                               const Pieces& candidates) const {
    Pieces targets;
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
    const ICombatObject* definition = definitions_->getFromInstance(piece);
    // A piece with support_cast counts even when its heal is 0.
    return definition && (definition->support_cast || definition->heal != 0);
}

}  // namespace quill
