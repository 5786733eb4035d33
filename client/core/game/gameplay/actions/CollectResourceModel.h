#pragma once

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/actions/ActionEnd.h"
#include "core/game/gameplay/actions/IAction.h"
#include "framework/util/Chain.h"

namespace client {

/// The turn's fifth step: the player's income comes in and the upkeep of the pieces is paid.
class CollectResourceModel : public BusListener {
public:
    Chain<ActionEnd> execute(Action action);
};

}  // namespace client
