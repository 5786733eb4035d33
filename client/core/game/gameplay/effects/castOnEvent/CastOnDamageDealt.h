#pragma once

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/actions/IAction.h"
#include "core/game/gameplay/combat/DamageGroup.h"
#include "framework/util/Chain.h"

namespace client {

/// Casts what pieces do when anybody is damaged.
class CastOnDamageDealt : public BusListener {
public:
    Chain<> execute(Action action, DamageGroupPtr damage);
};

}  // namespace client
