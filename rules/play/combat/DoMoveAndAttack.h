/*
 * Joins UnitMovement and DoAttackOrHeal into one action, whose end is that of the attack unless
 * the walk fails.
 */
#pragma once

#include <memory>

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/BoardActions.h"

namespace quill {

class DoAttackOrHeal;
class UnitMovement;

/// Walks, then attacks.
class DoMoveAndAttack {
public:
    Chain<ActionEnd> execute(std::shared_ptr<MoveAndAttackAction> action);

private:
    Inject<DoAttackOrHeal> attack_;
    Inject<UnitMovement> movement_;
};

}  // namespace quill
