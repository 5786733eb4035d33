#include "client/core/controls/SpellFeedbackTilesStrategy.h"

#include "rules/match/CurrentPlayer.h"
#include "rules/targets/SpellTargetStrategy.h"

namespace quill {

INJECTABLE(SpellFeedbackTilesStrategy)

BooleanMap2D SpellFeedbackTilesStrategy::get(std::string_view cardName) const {
    const BooleanMap2D tiles = targets_->getAreaTargets(cardName, player_->id());
    return tiles.count() == tiles.width * tiles.height ? BooleanMap2D() : tiles;
}

}  // namespace quill
