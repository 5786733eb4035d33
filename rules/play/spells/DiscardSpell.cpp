/*
 * Plays the component's animation, then discards random cards from the caster's hand, or from the
 * opponent's when the command is "enemy".
 */
#include "base/Injector.h"
#include "rules/play/hand/DiscardCards.h"
#include "rules/play/spells/BaseSpellHandler.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

/// Takes random cards out of a hand.
class DiscardSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    Inject<DiscardCards> discard_;
};

INJECTABLE(DiscardSpell)

template <>
ISpellHandler& findHandler<DiscardSpell>(Injector& injector) {
    return injector.get<DiscardSpell>();
}

Chain<> DiscardSpell::doAction(Cast action, const SpellComponent& component) {
    co_await doSpellAnimation(action, component, getAreaTarget(*action));
    const bool isForEnemy = component.command == "enemy";
    // A multiplier of 0 stands for none, so one card goes; a multiplier of 3 takes three. The
    // component's own value isn't read.
    const std::int32_t count = action->multiplier == 0 ? 1 : action->multiplier;
    co_await discard_->discardRandom(
        isForEnemy ? match_->getCurrentOpponent(action->owner) : action->owner, count);
}

}  // namespace quill
