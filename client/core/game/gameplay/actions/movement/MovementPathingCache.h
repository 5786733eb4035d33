#pragma once

#include <optional>

#include "core/game/gameplay/actions/movement/PathingNodeMap2D.h"
#include "core/game/gameplay/map_objects/Piece.h"

namespace client {

/// The unit whose ways are shown, and where it can go.
struct MovementPathingCache {
    Piece instance;
    std::optional<PathingNodeMap2D> movementMap;
};

}  // namespace client
