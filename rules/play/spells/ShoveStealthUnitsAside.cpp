/*
 * Clears a tile by moving its occupant along the row or, if there is no place for it, killing it.
 * execute is no coroutine: it changes position or health at once and returns without waiting for
 * the slide or the fall.
 */
#include "rules/play/spells/ShoveStealthUnitsAside.h"

#include "rules/play/effects/ChangeHealth.h"
#include "rules/play/movement/UnitMovement.h"
#include "rules/play/show/CombatObjectDeathDisplay.h"
#include "rules/play/targets/ValidPositionStrategy.h"
#include "rules/state/match/MapObjectIndex.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/CombatObjectEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(ShoveStealthUnitsAside)

void ShoveStealthUnitsAside::execute(Tile tile) {
    const Piece occupant = index_->getOccupant(tile.x, tile.y);
    if (!occupant) return;
    const auto place = findPlace(occupant);
    if (!place) return kill(occupant);
    occupant->resetPosition(place->x, place->y);
    send(CombatObjectEvent::POSITION_UPDATED, {.instance = occupant, .previous = tile});
    movement_->slide(occupant, *place);
}

std::optional<Tile> ShoveStealthUnitsAside::findPlace(const Piece& piece) const {
    // The owner on side 1 looks towards smaller x first. From x = 3 it tries 3, 2, 1 and so on to
    // the edge, then 3, 4, 5.
    const std::int32_t home = match_->getPlayerSide(piece->owner()) == 1 ? -1 : 1;
    for (const std::int32_t step : {home, -home}) {
        for (Tile tile = piece->tile(); BooleanMap2D::isValid(tile.x, tile.y); tile.x += step) {
            if (positions_->isValid(tile.x, tile.y, piece->owner())) return tile;
        }
    }
    return {};
}

// Nobody waits for its fall, and it sets nothing off.
void ShoveStealthUnitsAside::kill(const Piece& piece) {
    // Takes off exactly what the piece has left, for instance -4 from a health of 4.
    health_->execute(piece, -piece->health());
    match_->run(deaths_->showMultiDisplay({piece}));
}

}  // namespace quill
