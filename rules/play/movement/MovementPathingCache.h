#pragma once

#include "rules/play/movement/Pathing.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

/// The tiles that are shown as a piece's reach: what the player sees and what their touch does come
/// from the same map.
struct MovementPathingCache {
    Piece instance;                // none when nothing is shown
    PathingNodeMap2D movementMap;  // empty when the piece may not move
};

}  // namespace quill
