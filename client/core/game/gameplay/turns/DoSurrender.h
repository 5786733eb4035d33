#pragma once

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/actions/ActionEnd.h"
#include "core/game/gameplay/actions/IAction.h"
#include "framework/util/Chain.h"

namespace client {

/// Brings down the castle of a player who gives up.
class DoSurrender : public BusListener {
public:
    Chain<ActionEnd> execute(Action action);
};

}  // namespace client
