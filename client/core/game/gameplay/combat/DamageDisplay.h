#pragma once

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/actions/IAction.h"
#include "core/game/gameplay/combat/DamageGroup.h"
#include "framework/util/Chain.h"

namespace client {

/// Shows what a strike did: numbers, health bars and deaths.
class DamageDisplay : public BusListener {
public:
    /// With `instantUpdate` the health bars change at once.
    Chain<> execute(Action action, DamageGroupPtr damage, DamageDisplayOptions options = {},
                    bool instantUpdate = false);
};

}  // namespace client
