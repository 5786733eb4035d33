/*
 * Declares the queries for whom a piece may heal; the class has no fields, so an answer rests on
 * the arguments and the game's state.
 */
#pragma once

#include "core/game/gameplay/map_objects/Piece.h"

namespace client {

/// Whom a piece may heal.
class HealTargetStrategy {
public:
    bool canHeal(const Piece& actor, const Piece& target, bool ignoreRange,
                 bool includeMovement = false) const;
    Pieces all(const Piece& actor, bool includeMovement, const Pieces& candidates) const;
    Pieces all(const Piece& actor, bool includeMovement = false) const;
    bool isHealCapable(const Piece& piece) const;
};

}  // namespace client
