#include "rules/play/combat/CanHealStrategy.h"

#include "rules/state/match/CombatObjectModel.h"
#include "rules/state/pieces/ICombatObject.h"

namespace quill {

INJECTABLE(CanHealStrategy)

bool CanHealStrategy::canSupportCast(const Piece& piece) const {
    const ICombatObject* definition = definitions_->getFromInstance(piece);
    return definition && (definition->support_cast || definition->heal > 0);
}

}  // namespace quill
