#pragma once

#include <array>
#include <cstdint>

#include "base/Inject.h"
#include "rules/state/map/BooleanMap2D.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttributeProvider;
class EffectsProvider;
class MapObjectIndex;
class StealthDisplayStrategy;
class ValidPositionStrategy;

/// Where a unit may end a move, with the shortest walk to each tile. It is small and holds no
/// pieces: copy it freely.
class PathingNodeMap2D {
public:
    /// False also for tiles off the board.
    bool isReachable(std::int32_t x, std::int32_t y) const {
        return BooleanMap2D::isValid(x, y) && reachable_.getFast(x, y);
    }
    /// The tiles to step on, without the one where the unit stands; empty for a tile that it can't
    /// reach.
    TileList getPath(std::int32_t x, std::int32_t y) const;
    /// All reachable tiles, by x, then by y.
    TileList getTiles() const;

private:
    friend class Pathing;

    static constexpr std::size_t index(Tile tile) {
        return (tile.x - BooleanMap2D::offsetX) * BooleanMap2D::height +
               (tile.y - BooleanMap2D::offsetY);
    }

    Tile start_;
    BooleanMap2D reachable_;
    std::array<Tile, BooleanMap2D::width * BooleanMap2D::height> previous_;  // on the walk there
};

/// Finds where a unit can walk in this turn, as the player here sees the board: hidden enemies
/// count for nothing until somebody runs into them.
class Pathing {
public:
    /// Buildings reach nothing.
    PathingNodeMap2D getValidMovement(const Piece& piece) const;
    /// Whether a map that was worked out before still offers the tile.
    bool isValidMoveTarget(const Piece& piece, const PathingNodeMap2D& movementMap, std::int32_t x,
                           std::int32_t y) const;
    /// Whether this is a way that the unit can walk now, one tile after the other.
    bool canWalk(const Piece& unit, const TileList& path) const;
    /// What is left to walk of a way that was ordered, less strictly: nothing when it can't be.
    TileList checkWalk(const Piece& unit, TileList path) const;
    /// Whether somebody on the tile stops the unit, or keeps it from staying there. What a player
    /// can't see stops it all the same.
    bool isBlocked(const Piece& unit, Tile tile, bool isLast) const;
    bool isFlying(const Piece& piece) const;

private:
    struct Search;
    void visit(Search& search, Tile tile, Tile from) const;

    Inject<AttributeProvider> attributes_;
    Inject<EffectsProvider> effects_;
    Inject<MapObjectIndex> index_;
    Inject<StealthDisplayStrategy> stealth_;
    Inject<ValidPositionStrategy> positions_;
};

}  // namespace quill
