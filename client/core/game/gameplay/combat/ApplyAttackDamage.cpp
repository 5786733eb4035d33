/*
 * Passes each hit of a damage group on to DealDamage, in the group's order.
 */
#include "core/game/gameplay/combat/ApplyAttackDamage.h"

#include "core/game/gameplay/combat/DamageGroup.h"
#include "core/game/gameplay/combat/DealDamage.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(ApplyAttackDamage)

void ApplyAttackDamage::applyWithoutDisplay(const DamageGroup& damage) {
    for (const DamageInstance& hit : damage.all()) {
        // The piece is looked up by its id for each hit, and the false keeps the update from being
        // dispatched here.
        dealDamage_->execute(match_->getCombatObject(hit.id), hit.damage, false);
    }
}

}  // namespace client
