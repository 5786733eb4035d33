/*
 * Cuts units' health down to their maximum once the loss of a piece may have lowered it. The three
 * entries differ in what sets them off: a killed giver of health, any kill by a spell, or a
 * building among pieces that are gone. None of them acts while the effects manager says that
 * health follows the maximum. The two that take damage must be called after it has been applied,
 * since they look for pieces already dead.
 */
#include "core/game/gameplay/combat/special/AttackSyncWhenBuildingDestroyed.h"

#include <algorithm>

#include "core/game/gameplay/combat/AttributeProvider.h"
#include "core/game/gameplay/combat/ChangeHealth.h"
#include "core/game/gameplay/effects/EffectsManager.h"
#include "core/game/gameplay/map_objects/CombatObjectEvent.h"
#include "core/game/gameplay/map_objects/CombatObjectModel.h"
#include "core/game/gameplay/map_objects/ICombatObject.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/gameplay/spells/SpellEvent.h"
#include "core/game/match/MatchModel.h"

namespace client {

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
    // Unlike constrain, this doesn't ask whether the dead gave health: one kill is enough.
    if (effects_->followsMaximum() || killedBy(damage).empty()) return;
    constrainAll();
    send(SpellEvent::LIST_UPDATED);
    syncStats();
}

void AttackSyncWhenBuildingDestroyed::constrainWithout(const Pieces& gone) {
    if (effects_->followsMaximum()) return;
    // No event is sent on this path, not even when health has been cut.
    if (std::ranges::any_of(gone, &ICombatObjectInstance::isBuilding)) constrainAll();
}

Pieces AttackSyncWhenBuildingDestroyed::killedBy(const DamageGroup& damage) const {
    Pieces killed;
    for (const DamageInstance& hit : damage.all()) {
        const Piece piece = match_->getCombatObject(hit.id);
        // Adding the damage back gives the health before the hit. A piece at -2 after a hit of 5
        // had 3 and was killed by it; one at -5 had 0 and was dead already.
        if (piece && piece->isDead() && piece->health() + hit.damage > 0) killed.push_back(piece);
    }
    return killed;
}

bool AttackSyncWhenBuildingDestroyed::givesHealth(const Piece& piece) const {
    const ICombatObject* definition = definitions_->getFromInstance(piece);
    return piece->isBuilding() || (definition && !definition->bonuses.empty());
}

void AttackSyncWhenBuildingDestroyed::constrainAll() {
    for (const Piece& unit : match_->getUnits()) {
        const std::int32_t excess = unit->health() - attributes_->maxHealth(unit);
        // Only a surplus is removed: 12 health with a maximum of 10 changes by -2, while a wounded
        // unit is left alone.
        if (excess > 0) health_->execute(unit, -excess);
    }
}

void AttackSyncWhenBuildingDestroyed::syncStats() { send(CombatObjectEvent::ATTACK_UPDATED); }

}  // namespace client
