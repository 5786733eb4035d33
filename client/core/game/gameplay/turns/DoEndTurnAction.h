#pragma once

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/actions/ActionEnd.h"
#include "core/game/gameplay/actions/TurnActions.h"
#include "framework/util/Chain.h"

namespace client {

/// Ends a player's turn.
class DoEndTurnAction : public BusListener {
public:
    Chain<ActionEnd> execute(std::shared_ptr<EndTurnAction> action);
};

}  // namespace client
