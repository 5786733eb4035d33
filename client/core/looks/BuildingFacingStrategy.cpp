/*
 * Tells by its owner's side which way a building faces, as 1 or -1.
 */
#include "client/core/looks/BuildingFacingStrategy.h"

#include "client/core/board/FlipPlayerPositionStrategy.h"
#include "rules/match/MatchData.h"
#include "rules/match/MatchModel.h"
#include "rules/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(BuildingFacingStrategy)

std::int32_t BuildingFacingStrategy::get(const Piece& building) const {
    const MatchData* state = match_->matchData();
    const std::int32_t right = flip_->doFlip() ? -1 : 1;
    if (state && building->owner() == state->side1) return right;
    // On a flipped board side2 gets -(-1) = 1. Without match data, or for another owner, it is 1
    // even when flipped.
    return state && building->owner() == state->side2 ? -right : 1;
}

}  // namespace quill
