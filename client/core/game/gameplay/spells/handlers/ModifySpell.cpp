/*
 * Acts just on components whose value is "replacementTech": the piece at which the action aims
 * goes to setReplacementTech for the action's owner. Without such a piece nothing changes.
 */
#include "core/game/gameplay/spells/handlers/ModifySpell.h"

#include "core/game/cards/SpellComponent.h"
#include "core/game/gameplay/spells/ModifySpellModel.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(ModifySpell)

Chain<> ModifySpell::doAction(Cast action, const SpellComponent& component) {
    if (component.getValue() != "replacementTech") co_return;
    const Piece piece = match_->getTargetFromAction(action.get(), action->target);
    if (piece) turn_->setReplacementTech(action->owner, piece);
}

}  // namespace client
