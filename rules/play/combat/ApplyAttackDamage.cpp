/*
 * Walks a damage group and takes health from each piece hit: past armor directly through
 * ChangeHealth, as a negative amount, otherwise through DealDamage, as a positive one.
 */
#include "rules/play/combat/ApplyAttackDamage.h"

#include "rules/play/combat/DealDamage.h"
#include "rules/play/effects/ChangeHealth.h"
#include "rules/state/actions/DamageGroup.h"

namespace quill {

INJECTABLE(ApplyAttackDamage)

void ApplyAttackDamage::applyWithoutDisplay(const DamageGroup& damage) {
    for (const DamageInstance& hit : damage.all()) {
        if (damage.isPastArmor) {
            health_->execute(hit.piece, -hit.damage, false);
        } else {
            dealDamage_->execute(hit.piece, hit.damage, false);
        }
    }
}

}  // namespace quill
