#pragma once

#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/util/BooleanMap2D.h"

namespace client {

/// Whom a piece may attack.
class AttackTargetStrategy {
public:
    bool canAttack(const Piece& actor, const Piece& target, bool forbidPrevTargets,
                   bool ignoreRange, bool includeMovement = false) const;
    /// In the order of the pieces given.
    Pieces all(const Piece& actor, bool includeMovement, const Pieces& candidates) const;
    /// The same among all on the board.
    Pieces all(const Piece& actor, bool includeMovement = false) const;
    bool isForbidPrevTargets(const Piece& piece) const;
    bool hasStealth(const Piece& target) const;
    /// The tiles that the piece threatens in its next turn.
    BooleanMap2D moveAttackTiles(const Piece& piece) const;
};

}  // namespace client
