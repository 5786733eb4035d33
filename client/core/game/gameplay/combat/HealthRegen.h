#pragma once

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/actions/ActionEnd.h"
#include "core/game/gameplay/actions/IAction.h"
#include "framework/util/Chain.h"

namespace client {

/// The turn's first step: borrowed pieces go back to their owners, and wounds heal.
class HealthRegen : public BusListener {
public:
    Chain<ActionEnd> execute(Action action);
};

}  // namespace client
