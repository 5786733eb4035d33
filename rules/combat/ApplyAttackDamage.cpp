/*
 * Passes each hit of a damage group to DealDamage in the group's order, looking up its piece by id
 * just before.
 */
#include "rules/combat/ApplyAttackDamage.h"

#include "rules/combat/DamageGroup.h"
#include "rules/combat/DealDamage.h"
#include "rules/match/MatchModel.h"

namespace quill {

INJECTABLE(ApplyAttackDamage)

void ApplyAttackDamage::applyWithoutDisplay(const DamageGroup& damage) {
    for (const DamageInstance& hit : damage.all()) {
        dealDamage_->execute(match_->getCombatObject(hit.id), hit.damage, false);
    }
}

}  // namespace quill
