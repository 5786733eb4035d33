/*
 * Runs damage over time for the action's owner as one sequence, in which each awaited step ends
 * before the next starts. One shared DamageGroup is built first and passed through all steps. The
 * group keeps ids, so hurt looks each piece up again.
 */
#include "core/game/gameplay/effects/dots/ApplyDots.h"

#include "core/game/gameplay/combat/ChangeHealth.h"
#include "core/game/gameplay/combat/DamageDisplay.h"
#include "core/game/gameplay/effects/EffectsManager.h"
#include "core/game/gameplay/effects/castBeforeDeath/CastBeforeDeath.h"
#include "core/game/gameplay/effects/castOnEvent/CastOnDamageDealt.h"
#include "core/game/gameplay/effects/castOnEvent/CastOnDeath.h"
#include "core/game/gameplay/effects/dots/DotsHealthListBuilder.h"
#include "core/game/gameplay/show/MatchSounds.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(ApplyDots)

Chain<ActionEnd> ApplyDots::execute(Action action) {
    const DamageGroupPtr damage = dots_->build(action->owner);
    // Nothing to hurt: leave before the sound and the casts.
    if (damage->qualifyingLength() == 0) co_return ActionEnd::SKIPPED;
    sounds_->play("dot_damage");
    co_await castBeforeDeath_->execute(damage);
    // Has to be taken before hurt, since endMaxHpSync compares the later state with it.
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
        // The piece may have gone since the group was built, as casts are awaited in between; then
        // its entry is passed over.
        const Piece piece = match_->getExistingCombatObject(entry.id);
        // Armour doesn't help, and the numbers are shown first.
        if (piece) health_->execute(piece, -entry.damage, false);
    }
}

}  // namespace client
