#pragma once

#include <algorithm>
#include <cstdlib>

#include "rules/state/map/Tile.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

/// The two distances of the game.
struct RangeStrategy {
    // Steps along the rows and columns: for attacks, heals and moves.
    static std::int32_t getRangeDistanceByPoints(Tile a, Tile b) {
        return std::abs(a.x - b.x) + std::abs(a.y - b.y);
    }
    static std::int32_t getRangeDistance(const Piece& a, const Piece& b) {
        return getRangeDistanceByPoints(a->tile(), b->tile());
    }

    // Diagonal steps count as one: for auras and all that reaches the tiles around a tile.
    static std::int32_t getAoeDistanceByPoints(Tile a, Tile b) {
        return std::max(std::abs(a.x - b.x), std::abs(a.y - b.y));
    }
    static std::int32_t getAoeDistance(const Piece& a, const Piece& b) {
        return getAoeDistanceByPoints(a->tile(), b->tile());
    }
};

}  // namespace quill
