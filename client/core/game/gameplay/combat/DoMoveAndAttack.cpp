/*
 * Waits for the walk to end before it starts the attack, with the same action given to both.
 */
#include "core/game/gameplay/combat/DoMoveAndAttack.h"

#include "core/game/gameplay/actions/movement/UnitMovement.h"
#include "core/game/gameplay/combat/DoAttackOrHeal.h"

namespace client {

INJECTABLE(DoMoveAndAttack)

Chain<ActionEnd> DoMoveAndAttack::execute(std::shared_ptr<MoveAndAttackAction> action) {
    const bool moved = co_await movement_->executeFromMoveAndAttack(action);
    // An invalid move has changed nothing, so the attack is dropped too.
    if (!moved) co_return ActionEnd::SKIPPED;
    co_return co_await attack_->executeFromCombined(action);
}

}  // namespace client
