#pragma once

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/actions/IAction.h"
#include "core/game/gameplay/combat/DamageGroup.h"
#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/util/Chain.h"

namespace client {

/// Casts the last cards of the dead, and what their deaths set off.
class CastOnDeath : public BusListener {
public:
    struct Options {
        bool suppressLastWill = false;
        Piece slayedByInstance;
    };
    Chain<> execute(Action action, DamageGroupPtr damage, Options options);
    Chain<> onTargetsDead(Pieces dead, Action action, Options options);
    Chain<> externalActivateLastWillProcs();
};

}  // namespace client
