#include "client/core/looks/ObjectFacingStrategy.h"

#include "client/core/board/FlipPlayerPositionStrategy.h"
#include "client/core/looks/GraphicSourceStrategy.h"
#include "client/core/looks/ObjectSpriteRepository.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

/// Where a building looks on this player's screen: away from its owner's end of the board.
class BuildingFacingStrategy {
public:
    std::int32_t get(const Piece& building) const;

private:
    Inject<FlipPlayerPositionStrategy> flip_;
    Inject<MatchModel> match_;
};

INJECTABLE(BuildingFacingStrategy)
INJECTABLE(FlipInstanceStrategy)
INJECTABLE(ObjectFacingStrategy)

bool FlipInstanceStrategy::doFlip(const Piece& piece) const {
    const ObjectSpriteData* sprite =
        sprites_->getSprite(graphics_->getForInstance(piece), match_->getMapObjectColor(piece));
    return board_->doFlip() != (sprite && sprite->flip);
}

std::int32_t BuildingFacingStrategy::get(const Piece& building) const {
    const MatchData* state = match_->matchData();
    const std::int32_t right = flip_->doFlip() ? -1 : 1;
    if (state && building->owner() == state->side1) return right;
    return state && building->owner() == state->side2 ? -right : 1;
}

std::int32_t ObjectFacingStrategy::get(const Piece& piece) const {
    if (piece->isBuilding()) return buildings_->get(piece);
    return flip_->doFlip(piece) ? -piece->facing() : piece->facing();
}

}  // namespace quill
