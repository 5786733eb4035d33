/*
 * Works out where a piece may move and checks ways against the board. getValidMovement searches
 * breadth first from the piece's tile and fills a PathingNodeMap2D, in which each tile found
 * points back to the one before it; getPath follows these links. canWalk and isValidMoveTarget
 * test a choice before it is made, checkWalk and isBlocked serve the walk itself. Hidden units are
 * left out of the search but not of isBlocked, so a way that looked free can still be stopped.
 */
#include "rules/play/movement/Pathing.h"

#include <algorithm>
#include <boost/container/static_vector.hpp>
#include <stdexcept>

#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/effects/StealthDisplayStrategy.h"
#include "rules/play/movement/MovementPathingCache.h"
#include "rules/play/targets/ValidPositionStrategy.h"
#include "rules/state/match/MapObjectIndex.h"
#include "rules/state/pieces/RangeStrategy.h"

namespace quill {

TileList PathingNodeMap2D::getPath(std::int32_t x, std::int32_t y) const {
    TileList path;
    // For a tile that the search didn't reach, the links need not lead to the start, and the loop
    // below might not end.
    if (!isReachable(x, y)) return path;
    for (Tile tile{x, y}; tile != start_; tile = previous_[index(tile)]) path.push_back(tile);
    std::ranges::reverse(path);
    return path;
}

TileList PathingNodeMap2D::getTiles() const {
    TileList tiles;
    tiles.reserve(reachable_.count());
    reachable_.forEachTrue([&](auto x, auto y) { tiles.push_back({x, y}); });
    return tiles;
}

INJECTABLE(MovementPathingCache)
INJECTABLE(Pathing)

namespace {

constexpr std::int32_t MOST_STEPS = 7;

}  // namespace

/// Goes outward ring by ring, so the first walk to a tile is a shortest one. Of several, both
/// clients must take the same: the neighbours come in a fixed order.
struct Pathing::Search {
    Piece unit;
    bool isHorizontal;
    bool isFlying;
    ValidPositionStrategy::Zones forbidden;
    PathingNodeMap2D map;
    // Also marks tiles that were refused, so each is looked at once.
    BooleanMap2D seen;
    // Serves as the queue of the search. A tile enters at most once, so the board's size is
    // enough.
    boost::container::static_vector<Tile, BooleanMap2D::width * BooleanMap2D::height> tiles;
};

PathingNodeMap2D Pathing::getValidMovement(const Piece& piece) const {
    if (!piece || piece->isBuilding()) return {};
    const auto horizontal = effects_->getEffects(piece, "horizontalMove", EffectFilter::BASIC);
    Search search{
        piece, horizontal > 0, isFlying(piece), positions_->getEnemySpawn(piece->owner()), {}, {},
        {}};
    search.map.start_ = piece->tile();
    search.seen.setIfValid(true, piece->x(), piece->y());
    search.tiles.push_back(piece->tile());
    // Who may move at all may take one step.
    std::int32_t steps = std::clamp(attributes_->movement(piece), 1, MOST_STEPS);
    for (std::size_t next = 0; steps > 0; --steps) {
        // The end of the ring is fixed before visiting, so tiles added meanwhile wait for the next
        // step. With 2 steps, the first pass handles the start and the second its neighbours.
        for (const std::size_t ringEnd = search.tiles.size(); next < ringEnd; ++next) {
            const Tile tile = search.tiles[next];
            visit(search, {tile.x + 1, tile.y}, tile);
            visit(search, {tile.x - 1, tile.y}, tile);
            if (search.isHorizontal) continue;
            visit(search, {tile.x, tile.y + 1}, tile);
            visit(search, {tile.x, tile.y - 1}, tile);
        }
    }
    return search.map;
}

void Pathing::visit(Search& search, Tile tile, Tile from) const {
    if (!positions_->inBounds(tile.x, tile.y) || search.seen.getFast(tile.x, tile.y)) return;
    search.seen.setFast(true, tile.x, tile.y);
    const std::string& owner = search.unit->owner();
    if (search.forbidden.contains(tile)) return;
    Piece occupant = index_->getOccupant(tile.x, tile.y);
    // A hidden unit counts as an empty tile here, so the map doesn't give it away.
    if (stealth_->isHiddenUnit(occupant)) occupant = nullptr;
    const bool isPassable =
        !occupant || occupant->owner() == owner || (search.isFlying && !isFlying(occupant));
    if (!isPassable) return;
    search.map.previous_[PathingNodeMap2D::index(tile)] = from;
    // A tile with a friend on it joins the queue but not the destinations: the walk may go on from
    // there, not end there.
    search.map.reachable_.setFast(!occupant, tile.x, tile.y);
    search.tiles.push_back(tile);
}

TileList Pathing::checkWalk(const Piece& unit, TileList path) const {
    constexpr std::size_t LONGEST = BooleanMap2D::width * BooleanMap2D::height;
    if (!unit || unit->isDead()) return {};
    if (path.empty()) throw std::invalid_argument("no destination");
    // A way that holds only the unit's own tile becomes empty here and is refused below.
    if (path.front() == unit->tile()) path.erase(path.begin());
    const auto isOnBoard = [&](Tile tile) { return positions_->inBounds(tile.x, tile.y); };
    // Measures the direct distance to the last tile, not the number of steps, which may be as many
    // as the board has tiles.
    const bool isWalkable = !path.empty() && path.size() <= LONGEST &&
                            std::ranges::all_of(path, isOnBoard) &&
                            RangeStrategy::getRangeDistanceByPoints(unit->tile(), path.back()) <=
                                attributes_->movement(unit);
    return isWalkable ? path : TileList();
}

bool Pathing::isBlocked(const Piece& unit, Tile tile, bool isLast) const {
    const Piece occupant = index_->getOccupant(tile.x, tile.y);
    if (!occupant || occupant == unit) return false;
    // Nobody can share the last tile, friend or not; before it, the same passing rule holds as in
    // visit.
    return isLast ||
           (occupant->owner() != unit->owner() && (!isFlying(unit) || isFlying(occupant)));
}

bool Pathing::isFlying(const Piece& piece) const {
    return effects_->getEffects(piece, "flying", EffectFilter::BASIC) > 0;
}

bool Pathing::canWalk(const Piece& unit, const TileList& path) const {
    // It may have been pushed since the way was chosen.
    Tile from = unit->tile();
    for (const Tile to : path) {
        if (RangeStrategy::getRangeDistanceByPoints(from, to) != 1) return false;
        from = to;
    }
    // After the loop, from is the last tile. The map is built anew, since the board may have
    // changed.
    return !path.empty() && std::int32_t(path.size()) <= attributes_->movement(unit) &&
           isValidMoveTarget(unit, getValidMovement(unit), from.x, from.y);
}

bool Pathing::isValidMoveTarget(const Piece& piece, const PathingNodeMap2D& movementMap,
                                std::int32_t x, std::int32_t y) const {
    // The map may be older than the piece's place, so the distance is measured again from where it
    // stands now.
    return piece && positions_->inBounds(x, y) && movementMap.isReachable(x, y) &&
           !positions_->isEnemySpawn(x, y, piece->owner()) &&
           RangeStrategy::getRangeDistanceByPoints(piece->tile(), {x, y}) <=
               attributes_->movement(piece);
}

}  // namespace quill
