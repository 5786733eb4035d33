#pragma once

#include "core/game/gameplay/map_objects/Piece.h"

namespace client {

/// Whether a piece is hidden from the player here.
class StealthDisplayStrategy {
public:
    bool isHiddenUnit(const Piece& piece) const;
    bool isStealthInstance(const Piece& piece) const;
};

}  // namespace client
