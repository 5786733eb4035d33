/*
 * Takes damage from its finished amounts to its consequences in two halves. land lowers the health
 * and settle then runs the triggers, so a caller can show the hit in between.
 */
#include "rules/play/combat/DamageSteps.h"

#include "rules/play/combat/DealDamage.h"
#include "rules/play/combat/ModifyDamage.h"
#include "rules/play/triggers/CastBeforeDeath.h"
#include "rules/play/triggers/CastOnDamageDealt.h"

namespace quill {

INJECTABLE(DamageSteps)

Chain<EffectsManager::VitalsByPiece> DamageSteps::land(DamageGroupPtr damage) {
    if (!damage->isPastArmor) formula_->activateResolves(*damage);
    co_await castBeforeDeath_->execute(damage);
    // Opened after the cast before death, so that the returned changes span only the loss of
    // health.
    const auto before = effects_->beginMaxHpSync();
    apply_->applyWithoutDisplay(*damage);
    co_return effects_->endMaxHpSync(before);
}

Chain<> DamageSteps::settle(DamageGroupPtr damage, CastOnDeath::Options options) {
    co_await castOnDeath_->execute(damage, options);
    co_await castOnDamageDealt_->execute(damage);
}

}  // namespace quill
