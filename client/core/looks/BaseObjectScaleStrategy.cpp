/*
 * Gives a piece's drawing scale and offsets from its definition in the match's content.
 */
#include "client/core/looks/BaseObjectScaleStrategy.h"

#include "rules/state/match/MatchContent.h"
#include "rules/state/pieces/ICombatObject.h"

namespace quill {

INJECTABLE(BaseObjectScaleStrategy)

namespace {

constexpr double GLOBAL_SCALE = 1.15;

}  // namespace

double BaseObjectScaleStrategy::getScale(const Piece& piece) const {
    // A spriteScale of 2 gives 1.15 * 2 = 2.3. The offsets below are returned without this factor.
    return GLOBAL_SCALE * content_->definition(piece).spriteScale;
}

double BaseObjectScaleStrategy::getScaleOffsetY(const Piece& piece) const {
    return content_->definition(piece).spriteScaleOffset;
}

double BaseObjectScaleStrategy::getScaleShadowOffsetY(const Piece& piece) const {
    return content_->definition(piece).spriteScaleShadowOffset;
}

}  // namespace quill
