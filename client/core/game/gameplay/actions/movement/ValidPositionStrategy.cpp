/*
 * Decides whether a tile can take a piece, from the bounds of the board, the zones closed to a
 * player and what stands on the tile. isValid() goes by the real state of the board,
 * isAppearsValidIgnoringStealth() by what the owner can see. Both check the bounds first, and
 * those also need a current match and map.
 */
#include "core/game/gameplay/actions/movement/ValidPositionStrategy.h"

#include "core/game/gameplay/map/MapObjectIndex.h"
#include "core/game/gameplay/map/MapsModel.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/gameplay/map_objects/StealthDisplayStrategy.h"
#include "core/game/gameplay/spells/targetting/PendingSpaceOccupied.h"
#include "core/game/match/MatchData.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(ValidPositionStrategy)

bool ValidPositionStrategy::inBounds(std::int32_t x, std::int32_t y) const {
    return BooleanMap2D::isValid(x, y) && match_->current() && maps_->current();
}

// Gives the two rectangles closed to the user, with null for one that is open. For the player of
// side1 the first is null and the second is the map's rectangle 2. In hero mode, or without match
// data or a map, no zone is closed.
ValidPositionStrategy::Zones ValidPositionStrategy::getEnemySpawn(std::string_view userId) const {
    const MatchData* state = match_->matchData();
    const Map* map = state && !match_->isHeroMode() ? maps_->current() : nullptr;
    if (!map) return {};
    // Who plays on neither side may enter neither zone.
    return {userId == state->side1 ? nullptr : map->getForbidEnemyRect(1),
            userId == state->side2 ? nullptr : map->getForbidEnemyRect(2)};
}

bool ValidPositionStrategy::isValid(std::int32_t x, std::int32_t y, std::string_view owner) const {
    // A tile with nobody on it still fails while pending_ has it.
    return inBounds(x, y) && !isEnemySpawn(x, y, owner) && !index_->isOccupied(x, y) &&
           !pending_->has({x, y});
}

bool ValidPositionStrategy::isAppearsValidIgnoringStealth(std::int32_t x, std::int32_t y,
                                                          std::string_view owner) const {
    if (!inBounds(x, y) || isEnemySpawn(x, y, owner)) return false;
    const Piece occupant = index_->getOccupant(x, y);
    // A hidden enemy counts as nobody, so this can be true where isValid() is false. The owner's
    // own hidden piece still blocks the tile.
    return !occupant || (occupant->owner() != owner && stealth_->isStealthInstance(occupant));
}

}  // namespace client
