#include "rules/play/spells/DiscardSpell.h"

#include "rules/play/hand/DiscardCards.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(DiscardSpell)

Chain<> DiscardSpell::doAction(Cast action, const SpellComponent& component) {
    const bool isForEnemy = component.command == "enemy";
    const std::int32_t count = action->multiplier == 0 ? 1 : action->multiplier;
    co_await discard_->discardRandom(
        isForEnemy ? match_->getCurrentOpponent(action->owner) : action->owner, count);
}

}  // namespace quill
