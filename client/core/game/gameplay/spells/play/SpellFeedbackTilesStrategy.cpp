/*
 * Fetches the tiles open to the card and drops the marking when it would tell the player nothing.
 */
#include "core/game/gameplay/spells/play/SpellFeedbackTilesStrategy.h"

#include "core/game/gameplay/player/CurrentPlayer.h"
#include "core/game/gameplay/spells/targetting/SpellTargetStrategy.h"

namespace client {

INJECTABLE(SpellFeedbackTilesStrategy)

BooleanMap2D SpellFeedbackTilesStrategy::get(std::string_view cardName) const {
    const BooleanMap2D tiles = targets_->getAreaTargets(cardName, player_->id());
    // On a 9 by 5 map, 45 set tiles give an empty map, while 44 are returned unchanged.
    return tiles.count() == tiles.width * tiles.height ? BooleanMap2D() : tiles;
}

}  // namespace client
