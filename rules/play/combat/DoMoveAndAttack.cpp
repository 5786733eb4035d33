/*
 * Walks first and attacks only if the walk took place; otherwise the action ends as SKIPPED and
 * the attack is never tried.
 */
#include "rules/play/combat/DoMoveAndAttack.h"

#include "rules/play/combat/DoAttackOrHeal.h"
#include "rules/play/movement/UnitMovement.h"

namespace quill {

INJECTABLE(DoMoveAndAttack)

Chain<ActionEnd> DoMoveAndAttack::execute(std::shared_ptr<MoveAndAttackAction> action) {
    const bool moved = co_await movement_->executeFromMoveAndAttack(action);
    if (!moved) co_return ActionEnd::SKIPPED;
    co_return co_await attack_->executeFromCombined(action);
}

}  // namespace quill
