#include "core/game/gameplay/combat/special/AttackSyncWhenBuildingDestroyed.h"

#include <algorithm>

#include "core/game/config/GameConfig.h"
#include "core/game/gameplay/combat/AttributeProvider.h"
#include "core/game/gameplay/combat/ChangeHealth.h"
#include "core/game/gameplay/map_objects/CombatObjectEvent.h"
#include "core/game/gameplay/map_objects/CombatObjectModel.h"
#include "core/game/gameplay/map_objects/ICombatObject.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/gameplay/spells/SpellEvent.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(AttackSyncWhenBuildingDestroyed)

void AttackSyncWhenBuildingDestroyed::constrain(const DamageGroup& damage) {
    if (config_->getBoolean("fixMaxHP", match_->currentVersion())) return;
    if (!buildingDestroyed(damage)) return;
    for (const Piece& unit : match_->getUnits()) {
        const std::int32_t excess = unit->health() - attributes_->maxHealth(unit);
        if (excess > 0) health_->execute(unit, -excess);
    }
    send(SpellEvent::LIST_UPDATED);
}

bool AttackSyncWhenBuildingDestroyed::buildingDestroyed(const DamageGroup& damage) const {
    return std::ranges::any_of(damage.all(), [&](const DamageInstance& hit) {
        const Piece piece = match_->getCombatObject(hit.id);
        if (!piece || !piece->isDead() || piece->health() + hit.damage <= 0) return false;
        const ICombatObject* definition = definitions_->getFromInstance(piece);
        return piece->isBuilding() || (definition && !definition->bonuses.empty());
    });
}

void AttackSyncWhenBuildingDestroyed::syncStats() { send(CombatObjectEvent::ATTACK_UPDATED); }

}  // namespace client
