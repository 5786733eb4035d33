#pragma once

#include <memory>

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/actions/ActionEnd.h"
#include "core/game/gameplay/actions/BoardActions.h"
#include "framework/util/Chain.h"

namespace client {

/// Carries out an attack, or a heal when both pieces have one owner.
class DoAttackOrHeal : public BusListener {
public:
    Chain<ActionEnd> execute(std::shared_ptr<AttackAction> action);
    /// After the piece has walked.
    Chain<ActionEnd> executeFromCombined(std::shared_ptr<MoveAndAttackAction> action);
};

}  // namespace client
