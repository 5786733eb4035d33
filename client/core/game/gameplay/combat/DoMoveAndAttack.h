#pragma once

#include <memory>

#include "core/game/gameplay/actions/ActionEnd.h"
#include "core/game/gameplay/actions/BoardActions.h"
#include "framework/util/Chain.h"

namespace client {

/// Walks, then attacks.
class DoMoveAndAttack {
public:
    Chain<ActionEnd> execute(std::shared_ptr<MoveAndAttackAction> action);
};

}  // namespace client
