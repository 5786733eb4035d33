/*
 * Joins the flip of the board with the flip flag of the piece's sprite, found by graphic name and
 * map colour.
 */
#include "core/game/gameplay/map_objects/assets/FlipInstanceStrategy.h"

#include "core/game/gameplay/map_objects/assets/GraphicSourceStrategy.h"
#include "core/game/gameplay/map_objects/assets/ObjectSpriteRepository.h"
#include "core/game/gameplay/player/FlipPlayerPositionStrategy.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(FlipInstanceStrategy)

bool FlipInstanceStrategy::doFlip(const Piece& piece) const {
    const ObjectSpriteData* sprite =
        sprites_->getSprite(graphics_->getForInstance(piece), match_->getMapObjectColor(piece));
    // Unequal means exactly one of them flips; two flips cancel out. A missing sprite counts as
    // unflipped.
    return board_->doFlip() != (sprite && sprite->flip);
}

}  // namespace client
