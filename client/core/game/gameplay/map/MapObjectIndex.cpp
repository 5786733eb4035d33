#include "core/game/gameplay/map/MapObjectIndex.h"

#include <ranges>

#include "core/game/gameplay/map_objects/CombatObjectEvent.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/match/MatchData.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(MapObjectIndex)

Piece MapObjectIndexMap2D::getIfValid(std::int32_t x, std::int32_t y) const {
    return BooleanMap2D::isValid(x, y) ? pieces_[index(x, y)] : nullptr;
}

void MapObjectIndexMap2D::addIfValid(std::int32_t x, std::int32_t y, const Piece& piece) {
    if (BooleanMap2D::isValid(x, y)) pieces_[index(x, y)] = piece;
}

void MapObjectIndexMap2D::remove(const Piece& piece) {
    std::ranges::replace(pieces_, piece, nullptr);
}

void MapObjectIndex::postConstruct() {
    listen(FAST_COPY_MATCH_UPDATE, &MapObjectIndex::rebuild);
    listen(CombatObjectEvent::POSITION_UPDATED, &MapObjectIndex::onPosition);
    listen(CombatObjectEvent::HEALTH_DISPLAY_UPDATE, &MapObjectIndex::updateInstance);
}

void MapObjectIndex::onPosition(const PiecePosition& moved) { updateInstance(moved.instance); }

void MapObjectIndex::updateInstance(const Piece& piece) {
    if (!piece) return;
    map_.remove(piece);
    const MatchData* state = match_->matchData();
    // The id alone doesn't tell: a piece of an earlier load may have the id of one that came after.
    if (!piece->isDead() && state && state->objectExists(piece)) file({piece});
}

// Of two pieces on one tile the one filed last stays: a building before a unit, then the one nearer
// to the front of the board's list.
void MapObjectIndex::rebuild() {
    map_.clear();
    file(match_->getUnits());
    file(match_->getBuildings());
}

void MapObjectIndex::file(const Pieces& pieces) {
    for (const Piece& piece : std::views::reverse(pieces)) {
        const Tile tile = piece->getDestination();
        if (!piece->isDead()) map_.addIfValid(tile.x, tile.y, piece);
    }
}

}  // namespace client
