#include "rules/play/combat/DoAttackOrHeal.h"

#include "rules/play/combat/DoAttack.h"
#include "rules/play/combat/DoHeal.h"
#include "rules/play/effects/CombatActionStrategy.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(DoAttackOrHeal)

Chain<ActionEnd> DoAttackOrHeal::execute(std::shared_ptr<AttackAction> action) {
    co_return co_await executeForTargets(action, match_->getCombatObject(action->actor),
                                         match_->getCombatObject(action->target));
}

Chain<ActionEnd> DoAttackOrHeal::executeFromCombined(std::shared_ptr<MoveAndAttackAction> action) {
    if (action->interrupted) co_return ActionEnd::COMPLETE;
    co_return co_await executeForTargets(action, findLiving(action->actor),
                                         findLiving(action->target));
}

Piece DoAttackOrHeal::findLiving(std::string_view id) const {
    const Piece piece = match_->getExistingCombatObject(id);
    return piece && !piece->isDead() ? piece : nullptr;
}

Chain<ActionEnd> DoAttackOrHeal::executeForTargets(Action action, Piece actor, Piece target) {
    if (!actor || !target) co_return ActionEnd::COMPLETE;
    actions_->consumeRemainingMovement(actor);
    if (actor->owner() == target->owner()) {
        co_await heal_->execute(actor, target);
    } else {
        co_await attack_->execute(action, actor, target);
    }
    co_return ActionEnd::COMPLETE;
}

}  // namespace quill
