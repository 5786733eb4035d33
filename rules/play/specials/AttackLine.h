#pragma once

#include <algorithm>
#include <tuple>

#include "rules/state/map/BooleanMap2D.h"
#include "rules/state/map/Tile.h"

namespace quill {

/// Tiles seen from an attacker: on which side of it its target stands.
struct AttackLine {
    /// One step from the attacker toward a target in its row or column; none, {0, 0}, toward
    /// others.
    static Tile straight(Tile attacker, Tile target) {
        if (attacker.y == target.y) return {attacker.x > target.x ? -1 : 1, 0};
        if (attacker.x == target.x) return {0, attacker.y > target.y ? -1 : 1};
        return {};
    }
    /// The same toward any target, along the longer way; columns when both are equal.
    static Tile toward(Tile from, Tile to) {
        if (std::abs(from.x - to.x) > std::abs(from.y - to.y)) return {from.x > to.x ? -1 : 1, 0};
        return {0, from.y > to.y ? -1 : 1};
    }
    /// How a target is pulled to its attacker: the same, but rows when both are equal.
    static Tile pull(Tile target, Tile attacker) {
        const bool isSlant = std::abs(target.x - attacker.x) == std::abs(target.y - attacker.y);
        if (isSlant) return {target.x > attacker.x ? -1 : 1, 0};
        return toward(target, attacker);
    }
    static Tile along(Tile tile, Tile step, std::int32_t steps) {
        return {tile.x + step.x * steps, tile.y + step.y * steps};
    }
    /// The tile with its neighbours to both sides of the line.
    static TileList across(Tile tile, Tile step) {
        const Tile side = {std::abs(step.y), std::abs(step.x)};
        return inOrder({along(tile, side, -1), tile, along(tile, side, 1)});
    }
    /// Those on the board, by x, then by y.
    static TileList inOrder(TileList tiles) {
        std::erase_if(tiles, [](Tile tile) { return !BooleanMap2D::isValid(tile.x, tile.y); });
        std::ranges::sort(tiles, {}, [](Tile tile) { return std::tuple(tile.x, tile.y); });
        return tiles;
    }
};

}  // namespace quill
