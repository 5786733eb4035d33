#include "rules/play/combat/ApplyAttackDamage.h"

#include "rules/play/combat/DealDamage.h"
#include "rules/state/actions/DamageGroup.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(ApplyAttackDamage)

void ApplyAttackDamage::applyWithoutDisplay(const DamageGroup& damage) {
    for (const DamageInstance& hit : damage.all()) {
        dealDamage_->execute(match_->getCombatObject(hit.id), hit.damage, false);
    }
}

}  // namespace quill
