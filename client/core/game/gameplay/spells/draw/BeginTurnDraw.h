#pragma once

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/actions/ActionEnd.h"
#include "core/game/gameplay/actions/IAction.h"
#include "framework/util/Chain.h"

namespace client {

/// The turn's sixth step: cards are drawn, and in sudden death the castles suffer.
class BeginTurnDraw : public BusListener {
public:
    Chain<ActionEnd> execute(Action action);
};

}  // namespace client
