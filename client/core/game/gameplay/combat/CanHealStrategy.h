#pragma once

#include "core/game/gameplay/map_objects/Piece.h"

namespace client {

/// Whether a piece casts for its friends in place of attacking.
class CanHealStrategy {
public:
    bool canSupportCast(const Piece& piece) const;
};

}  // namespace client
