/*
 * Turns damage into lost armor points and lost health. Armor soaks up what it can and the rest
 * reaches ChangeHealth as a negative amount, while a group marked isPastArmor goes to the health
 * directly.
 */
#include "rules/play/combat/DealDamage.h"

#include <algorithm>

#include "platform/data/Numbers.h"
#include "rules/play/effects/ChangeHealth.h"
#include "rules/state/actions/DamageGroup.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(DealDamage)

void DealDamage::execute(const Piece& piece, double amount, bool dispatchUpdate) {
    if (!piece || amount == 0) return;
    if (piece->armor > 0) {
        // With 3 armor, 5 damage takes all 3 and leaves 2 for the health.
        const std::int32_t taken = platform::toInt32(std::min<double>(piece->armor, amount));
        piece->armor -= taken;
        amount -= taken;
    }
    if (amount != 0) {
        health_->execute(piece, -amount, dispatchUpdate);
    } else {
        // Armor took everything, but its loss still has to be passed on.
        health_->handleUpdates(piece, dispatchUpdate);
    }
}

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
