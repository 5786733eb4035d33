#pragma once

#include <optional>

#include "base/Inject.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttackTargetStrategy;
class Pathing;

/// Where the lesson about threats lets the player's unit go: just out of an enemy's reach.
class ThreatZone {
public:
    /// The topmost tile to the left of the enemy's reach to which the unit can walk, if any.
    std::optional<Tile> findTileOutside(const Piece& enemy, const Piece& unit) const;

private:
    Inject<AttackTargetStrategy> targets_;
    Inject<Pathing> pathing_;
};

}  // namespace quill
