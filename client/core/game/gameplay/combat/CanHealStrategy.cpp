/*
 * Goes by the definition alone: support_cast or a heal above zero is enough, and a piece without a
 * definition can't cast.
 */
#include "core/game/gameplay/combat/CanHealStrategy.h"

#include "core/game/gameplay/map_objects/CombatObjectModel.h"
#include "core/game/gameplay/map_objects/ICombatObject.h"

namespace client {

INJECTABLE(CanHealStrategy)

bool CanHealStrategy::canSupportCast(const Piece& piece) const {
    const ICombatObject* definition = definitions_->getFromInstance(piece);
    return definition && (definition->support_cast || definition->heal > 0);
}

}  // namespace client
