#pragma once

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/actions/IAction.h"
#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/util/Chain.h"

namespace client {

/// A piece heals a friend, and perhaps those around.
class DoHeal : public BusListener {
public:
    Chain<> execute(Action action, Piece healer, Piece target);
};

}  // namespace client
