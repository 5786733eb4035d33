#pragma once

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/map_objects/Piece.h"

namespace client {

/// Changes the health of a piece and tells the display.
class ChangeHealth : public BusListener {
public:
    void execute(const Piece& piece, double amount, bool dispatchUpdate = true);
    void handleUpdates(const Piece& piece, bool dispatchUpdate = true);
};

}  // namespace client
