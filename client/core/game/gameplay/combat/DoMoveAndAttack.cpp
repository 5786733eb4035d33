#include "core/game/gameplay/combat/DoMoveAndAttack.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(DoMoveAndAttack)

Chain<ActionEnd> DoMoveAndAttack::execute(std::shared_ptr<MoveAndAttackAction>) {
    throw std::logic_error("not built yet: DoMoveAndAttack::execute");
}

}  // namespace client
