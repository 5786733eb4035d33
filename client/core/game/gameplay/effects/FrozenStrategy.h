#pragma once

#include <string>
#include <vector>

#include "core/game/gameplay/map_objects/Piece.h"

namespace client {

/// Whether a piece is frozen.
struct FrozenStrategy {
    static bool isFrozen(const Piece& piece);
    static bool isFrozenFromEffects(const std::vector<std::string>& names);
};

}  // namespace client
