/*
 * Answers from the piece's definition alone: either the support_cast flag or a heal above zero is
 * enough.
 */
#include "rules/play/combat/CanHealStrategy.h"

#include "rules/state/match/MatchContent.h"
#include "rules/state/pieces/ICombatObject.h"

namespace quill {

INJECTABLE(CanHealStrategy)

bool CanHealStrategy::canSupportCast(const Piece& piece) const {
    const ICombatObject& definition = content_->definition(piece);
    return definition.support_cast || definition.heal > 0;
}

}  // namespace quill
