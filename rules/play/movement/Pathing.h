#pragma once

#include <cstdint>

#include "base/Inject.h"
#include "rules/play/movement/PathingNodeMap2D.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttributeProvider;
class EffectsProvider;
class MapObjectIndex;
class MatchContent;
class StealthDisplayStrategy;
class ValidPositionStrategy;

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
    bool isFlying(const Piece& piece) const;

private:
    struct Search;
    /// How many steps.
    std::int32_t limit(const Piece& unit) const;
    void visit(Search& search, Tile tile, Tile from) const;

    Inject<AttributeProvider> attributes_;
    Inject<EffectsProvider> effects_;
    Inject<MapObjectIndex> index_;
    Inject<MatchContent> content_;
    Inject<StealthDisplayStrategy> stealth_;
    Inject<ValidPositionStrategy> positions_;
};

}  // namespace quill
