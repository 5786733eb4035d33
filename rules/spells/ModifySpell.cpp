#include "rules/spells/ModifySpell.h"

#include "rules/cards/SpellComponent.h"
#include "rules/hand/ModifySpellModel.h"
#include "rules/match/MatchModel.h"

namespace quill {

INJECTABLE(ModifySpell)

Chain<> ModifySpell::doAction(Cast action, const SpellComponent& component) {
    if (component.getValue() != "replacementTech") co_return;
    const Piece piece = match_->getTargetFromAction(action.get(), action->target);
    if (piece) turn_->setReplacementTech(action->owner, piece);
}

}  // namespace quill
