/*
 * Decides whether a piece's picture is mirrored.
 */
#include "client/core/looks/FlipInstanceStrategy.h"

#include "client/core/board/FlipPlayerPositionStrategy.h"
#include "client/core/looks/GraphicSourceStrategy.h"
#include "client/core/looks/ObjectSpriteRepository.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(FlipInstanceStrategy)

bool FlipInstanceStrategy::doFlip(const Piece& piece) const {
    const ObjectSpriteData* sprite =
        sprites_->getSprite(graphics_->getForInstance(piece), match_->getMapObjectColor(piece));
    // Two mirrorings cancel out: a flipped board with a flipped sprite gives false. A missing
    // sprite counts as not flipped, which leaves the board to decide.
    return board_->doFlip() != (sprite && sprite->flip);
}

}  // namespace quill
