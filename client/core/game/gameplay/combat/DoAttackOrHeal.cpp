/*
 * Both entries throw std::logic_error when called. In DoMoveAndAttack::execute() this one is
 * reached only after the walk has reported success.
 */
#include "core/game/gameplay/combat/DoAttackOrHeal.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(DoAttackOrHeal)

Chain<ActionEnd> DoAttackOrHeal::execute(std::shared_ptr<AttackAction>) {
    throw std::logic_error("not built yet: DoAttackOrHeal::execute");
}

Chain<ActionEnd> DoAttackOrHeal::executeFromCombined(std::shared_ptr<MoveAndAttackAction>) {
    throw std::logic_error("not built yet: DoAttackOrHeal::executeFromCombined");
}

}  // namespace client
