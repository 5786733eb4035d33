#pragma once

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/actions/ActionEnd.h"
#include "core/game/gameplay/actions/IAction.h"
#include "framework/util/Chain.h"

namespace client {

/// The turn's second step: damage over time.
class ApplyDots : public BusListener {
public:
    Chain<ActionEnd> execute(Action action);
};

}  // namespace client
