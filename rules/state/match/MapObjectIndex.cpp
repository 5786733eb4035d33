/*
 * Remembers which living piece holds each tile, by its destination, so that a lookup need not
 * search the board. A copied match rebuilds everything, while position and health events correct
 * only the tiles of one piece. Both ways must agree on who wins a shared tile: buildings before
 * units, then the earlier in its list.
 */
#include "rules/state/match/MapObjectIndex.h"

#include <ranges>

#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/CombatObjectEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(MapObjectIndex)

Piece MapObjectIndexMap2D::getIfValid(std::int32_t x, std::int32_t y) const {
    return BooleanMap2D::isValid(x, y) ? pieces_[index(x, y)] : nullptr;
}

void MapObjectIndexMap2D::setIfValid(std::int32_t x, std::int32_t y, const Piece& piece) {
    if (BooleanMap2D::isValid(x, y)) pieces_[index(x, y)] = piece;
}

void MapObjectIndex::postConstruct() {
    listen(FAST_COPY_MATCH_UPDATE, &MapObjectIndex::rebuild);
    listen(CombatObjectEvent::POSITION_UPDATED, &MapObjectIndex::onPosition);
    listen(CombatObjectEvent::HEALTH_DISPLAY_UPDATE, &MapObjectIndex::onHealth);
}

void MapObjectIndex::onPosition(const PiecePosition& moved) { updateInstance(moved.instance); }

void MapObjectIndex::onHealth(const Piece& piece) {
    // Mostly it still lives, and holds its tile already.
    const Tile goal = piece ? piece->getDestination() : Tile();
    // A dead piece, or one that is not yet entered at its goal, needs the full update.
    if (piece && !piece->isDead() && map_.getIfValid(goal.x, goal.y) == piece) return;
    updateInstance(piece);
}

// The dead hold no tile from the moment of their death on, whenever the screen shows it.
Piece MapObjectIndex::getOccupant(std::int32_t x, std::int32_t y) const {
    Piece occupant = map_.getIfValid(x, y);
    // The entry may be older than the death, so another living piece on the tile is searched for.
    return occupant && occupant->isDead() ? findHolder({x, y}) : occupant;
}

void MapObjectIndex::updateInstance(const Piece& piece) {
    if (!piece) return;
    const Tile goal = piece->getDestination();
    map_.forEachTileOf(piece, [&](Tile tile) {
        // A tile the piece has left may belong to another piece by now, so it is not simply
        // emptied.
        if (tile != goal) map_.setIfValid(tile.x, tile.y, findHolder(tile));
    });
    // The piece itself is not entered outright, since it may be dead or come second to another on
    // this tile.
    map_.setIfValid(goal.x, goal.y, findHolder(goal));
}

Piece MapObjectIndex::findHolder(Tile tile) const {
    for (const Pieces* pieces : {&match_->boardBuildings(), &match_->boardUnits()}) {
        for (const Piece& piece : *pieces) {
            if (!piece->isDead() && piece->getDestination() == tile) return piece;
        }
    }
    return nullptr;
}

void MapObjectIndex::rebuild() {
    map_.clear();
    // Later writes win, so the order is the reverse of findHolder's: with units 1 and 2 and a
    // building on one tile, unit 2 is written first, then unit 1, and the building stays.
    for (const Pieces* pieces : {&match_->boardUnits(), &match_->boardBuildings()}) {
        for (const Piece& piece : std::views::reverse(*pieces)) {
            const Tile tile = piece->getDestination();
            if (!piece->isDead()) map_.setIfValid(tile.x, tile.y, piece);
        }
    }
}

}  // namespace quill
