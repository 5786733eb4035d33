#pragma once

#include "core/game/gameplay/map_objects/Piece.h"

namespace client {

/// Damages a piece, its armour points first.
class DealDamage {
public:
    void execute(const Piece& piece, double amount, bool dispatchUpdate = true);
};

}  // namespace client
