/*
 * Decides whether a tile can take a piece, from the map's bounds, the zones closed to a player,
 * the pieces that stand there and the tiles reserved for pieces to come. isValid() goes by the
 * true board, while isFreeInSight() goes by what the player can see; both respect reservations.
 */
#include "rules/play/targets/ValidPositionStrategy.h"

#include "rules/play/effects/StealthDisplayStrategy.h"
#include "rules/state/match/MapObjectIndex.h"
#include "rules/state/match/MapsModel.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(PendingSpaceOccupied)

void PendingSpaceOccupied::postConstruct() {
    // Without this, tiles reserved in one match would stay blocked in the next.
    listen(MatchEvent::RESET, &PendingSpaceOccupied::clear);
}

INJECTABLE(ValidPositionStrategy)

bool ValidPositionStrategy::inBounds(std::int32_t x, std::int32_t y) const {
    return BooleanMap2D::isValid(x, y) && match_->current() && maps_->current();
}

// Side 1 is kept out of rectangle 2 and side 2 out of rectangle 1. In hero mode, or without match
// data or a map, both pointers stay null and no tile is closed.
ValidPositionStrategy::Zones ValidPositionStrategy::getEnemySpawn(std::string_view userId) const {
    const MatchData* state = match_->matchData();
    const Map* map = state && !match_->isHeroMode() ? maps_->current() : nullptr;
    if (!map) return {};
    // Who plays on neither side may enter neither zone.
    return {userId == state->side1 ? nullptr : map->getForbidEnemyRect(1),
            userId == state->side2 ? nullptr : map->getForbidEnemyRect(2)};
}

bool ValidPositionStrategy::isValid(std::int32_t x, std::int32_t y, std::string_view owner) const {
    return inBounds(x, y) && !isEnemySpawn(x, y, owner) && !index_->isOccupied(x, y) &&
           !pending_->has({x, y});
}

bool ValidPositionStrategy::isFreeInSight(Tile tile, std::string_view owner) const {
    return isAppearsValidIgnoringStealth(tile.x, tile.y, owner) && !pending_->has(tile);
}

// Reservations are not asked here, isFreeInSight() adds them. A player's own hidden piece still
// blocks its tile.
bool ValidPositionStrategy::isAppearsValidIgnoringStealth(std::int32_t x, std::int32_t y,
                                                          std::string_view owner) const {
    if (!inBounds(x, y) || isEnemySpawn(x, y, owner)) return false;
    const Piece occupant = index_->getOccupant(x, y);
    return !occupant || (occupant->owner() != owner && stealth_->isStealthInstance(occupant));
}

}  // namespace quill
