#include "rules/turns/ApplyDots.h"

#include "rules/combat/ChangeHealth.h"
#include "rules/combat/DamageDisplay.h"
#include "rules/effects/EffectsManager.h"
#include "rules/match/MatchModel.h"
#include "rules/show/MatchSounds.h"
#include "rules/triggers/CastBeforeDeath.h"
#include "rules/triggers/CastOnDamageDealt.h"
#include "rules/triggers/CastOnDeath.h"
#include "rules/turns/DotsHealthListBuilder.h"

namespace quill {

INJECTABLE(ApplyDots)

Chain<ActionEnd> ApplyDots::execute(Action action) {
    const DamageGroupPtr damage = dots_->build(action->owner);
    if (damage->qualifyingLength() == 0) co_return ActionEnd::SKIPPED;
    sounds_->play("dot_damage");
    co_await castBeforeDeath_->execute(damage, true);
    const auto before = effects_->beginMaxHpSync();
    hurt(*damage);
    co_await display_->execute(action, damage);
    co_await effects_->applyMaxHpSync(action, effects_->endMaxHpSync(before));
    co_await castOnDeath_->execute(damage, {});
    co_await castOnDamageDealt_->execute(damage);
    co_return ActionEnd::COMPLETE;
}

void ApplyDots::hurt(const DamageGroup& damage) {
    for (const DamageInstance& entry : damage.all()) {
        const Piece piece = match_->getExistingCombatObject(entry.id);
        // Armour doesn't help, and the numbers are shown first.
        if (piece) health_->execute(piece, -entry.damage, false);
    }
}

}  // namespace quill
