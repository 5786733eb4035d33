#pragma once

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/actions/ActionEnd.h"
#include "core/game/gameplay/actions/IAction.h"
#include "framework/util/Chain.h"

namespace client {

/// The turn's last step: shows for a moment where the opponent's hidden pieces are.
class DoStealthHint : public BusListener {
public:
    Chain<ActionEnd> execute(Action action);
};

}  // namespace client
