#pragma once

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/actions/ActionEnd.h"
#include "core/game/gameplay/actions/TurnActions.h"
#include "framework/util/Chain.h"

namespace client {

/// The turn's fourth step: the player's income grows.
class UpgradeModel : public BusListener {
public:
    Chain<ActionEnd> execute(std::shared_ptr<UpgradeAction> action);
};

}  // namespace client
