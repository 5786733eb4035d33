/*
 * Hands out the cards a player holds, straight from the match; getPlayerSpells asks for those of
 * the current player.
 */
#include "rules/hand/PlayerSpellsModel.h"

#include "rules/match/CurrentPlayer.h"
#include "rules/match/MatchModel.h"

namespace quill {

INJECTABLE(PlayerSpellsModel)

std::vector<HandCard> PlayerSpellsModel::getSpellsForPlayer(std::string_view playerId) const {
    return match_->getSpells(playerId);
}

std::vector<HandCard> PlayerSpellsModel::getPlayerSpells() const {
    return getSpellsForPlayer(player_->id());
}

}  // namespace quill
