#include "rules/play/spells/ModifySpell.h"

#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/ModifySpellModel.h"

namespace quill {

INJECTABLE(ModifySpell)

Chain<> ModifySpell::doAction(Cast action, const SpellComponent& component) {
    if (component.getValue() != "replacementTech") co_return;
    const Piece piece = match_->getTargetFromAction(action.get(), action->target);
    if (piece) turn_->setReplacementTech(action->owner, piece);
}

}  // namespace quill
