/*
 * Joins UnitMovement and DoAttackOrHeal into one action, in which the result of the walk decides
 * whether the attack follows.
 */
#pragma once

#include <memory>

#include "core/game/gameplay/actions/ActionEnd.h"
#include "core/game/gameplay/actions/BoardActions.h"
#include "framework/injector/Inject.h"
#include "framework/util/Chain.h"

namespace client {

class DoAttackOrHeal;
class UnitMovement;

/// Walks, then attacks.
class DoMoveAndAttack {
public:
    // Ends as SKIPPED when the move was invalid, otherwise with the end that the attack gives.
    Chain<ActionEnd> execute(std::shared_ptr<MoveAndAttackAction> action);

private:
    Inject<DoAttackOrHeal> attack_;
    Inject<UnitMovement> movement_;
};

}  // namespace client
