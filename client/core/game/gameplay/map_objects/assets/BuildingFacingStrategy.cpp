/*
 * Turns buildings by side: side1 faces 1 and side2 faces -1, and a flipped board reverses both.
 */
#include "core/game/gameplay/map_objects/assets/BuildingFacingStrategy.h"

#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/gameplay/player/FlipPlayerPositionStrategy.h"
#include "core/game/match/MatchData.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(BuildingFacingStrategy)

std::int32_t BuildingFacingStrategy::get(const Piece& building) const {
    const MatchData* state = match_->matchData();
    const std::int32_t right = flip_->doFlip() ? -1 : 1;
    if (state && building->owner() == state->side1) return right;
    // Without match data, or for an owner on neither side, the answer is 1 even on a flipped
    // board.
    return state && building->owner() == state->side2 ? -right : 1;
}

}  // namespace client
