/*
 * Remembers the target piece for the caster in ModifySpellModel, without any animation or wait;
 * the board itself is not touched here.
 */
#include "base/Injector.h"
#include "rules/play/spells/BaseSpellHandler.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/ModifySpellModel.h"

namespace quill {

/// Lets the caster's next unit card put its unit where the target stands.
class ModifySpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    Inject<ModifySpellModel> turn_;
};

INJECTABLE(ModifySpell)

template <>
ISpellHandler& findHandler<ModifySpell>(Injector& injector) {
    return injector.get<ModifySpell>();
}

Chain<> ModifySpell::doAction(Cast action, const SpellComponent& component) {
    // Components with another value do nothing.
    if (component.getValue() != "replacementTech") co_return;
    const Piece piece = match_->getTargetFromAction(action.get(), action->target);
    // If the target can't be found, nothing is stored and whatever the model held before is left
    // alone.
    if (piece) turn_->setReplacementTech(action->owner, piece);
}

}  // namespace quill
