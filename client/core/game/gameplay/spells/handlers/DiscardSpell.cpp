/*
 * Makes the action's owner discard random cards, or the owner's opponent when the command is
 * "enemy".
 */
#include "core/game/gameplay/spells/handlers/DiscardSpell.h"

#include "core/game/cards/SpellComponent.h"
#include "core/game/gameplay/spells/draw/DiscardCards.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(DiscardSpell)

Chain<> DiscardSpell::doAction(Cast action, const SpellComponent& component) {
    const bool isForEnemy = component.command == "enemy";
    // A multiplier of 0 still costs one card; 3 costs three.
    const std::int32_t count = action->multiplier == 0 ? 1 : action->multiplier;
    co_await discard_->discardRandom(
        isForEnemy ? match_->getCurrentOpponent(action->owner) : action->owner, count);
}

}  // namespace client
