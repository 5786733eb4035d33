/*
 * Lowers units to their maximum health after pieces that may have raised it are gone. The three
 * entry points differ in what sets them off and in whom they notify, but share constrainAll() for
 * the work. They do nothing where EffectsManager follows the maximum itself.
 */
#include "rules/play/specials/AttackSyncWhenBuildingDestroyed.h"

#include <algorithm>

#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/effects/ChangeHealth.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/SpellEvent.h"
#include "rules/state/pieces/CombatObjectEvent.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(AttackSyncWhenBuildingDestroyed)

void AttackSyncWhenBuildingDestroyed::constrain(const DamageGroup& damage) {
    if (effects_->followsMaximum()) return;
    const bool lost = std::ranges::any_of(killedBy(damage),
                                          [&](const Piece& piece) { return givesHealth(piece); });
    if (!lost) return;
    constrainAll();
    send(SpellEvent::LIST_UPDATED);
}

void AttackSyncWhenBuildingDestroyed::constrainAfterSpell(const DamageGroup& damage) {
    // Any kill is enough here, without asking givesHealth(). Without one, the attack values aren't
    // sent again either.
    if (effects_->followsMaximum() || killedBy(damage).empty()) return;
    constrainAll();
    send(SpellEvent::LIST_UPDATED);
    syncStats();
}

void AttackSyncWhenBuildingDestroyed::constrainWithout(const Pieces& gone) {
    if (effects_->followsMaximum()) return;
    // Sends no event of its own, unlike the two above.
    if (std::ranges::any_of(gone, &ICombatObjectInstance::isBuilding)) constrainAll();
}

Pieces AttackSyncWhenBuildingDestroyed::killedBy(const DamageGroup& damage) const {
    Pieces killed;
    for (const DamageInstance& hit : damage.all()) {
        const Piece& piece = hit.piece;
        // Adding the damage back gives the health before the hit. Health 0 after 5 damage gives 5,
        // so this hit killed; a sum of 0 means that the piece was dead before.
        if (piece->isDead() && piece->health() + hit.damage > 0) killed.push_back(piece);
    }
    return killed;
}

bool AttackSyncWhenBuildingDestroyed::givesHealth(const Piece& piece) const {
    return piece->isBuilding() || !content_->definition(piece).bonuses.empty();
}

void AttackSyncWhenBuildingDestroyed::constrainAll() {
    for (const Piece& unit : match_->getUnits()) {
        // Health 12 with a maximum of 10 is changed by -2. Units at or below their maximum stay as
        // they are.
        const std::int32_t excess = unit->health() - attributes_->maxHealth(unit);
        if (excess > 0) health_->execute(unit, -excess);
    }
}

void AttackSyncWhenBuildingDestroyed::syncStats() { send(CombatObjectEvent::ATTACK_UPDATED); }

}  // namespace quill
