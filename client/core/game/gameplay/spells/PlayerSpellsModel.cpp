/*
 * Passes questions about hands on to MatchModel and keeps no cards itself; lists come back by
 * value, the hand object as a pointer.
 */
#include "core/game/gameplay/spells/PlayerSpellsModel.h"

#include "core/game/gameplay/player/CurrentPlayer.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(PlayerSpellsModel)

std::vector<HandCard> PlayerSpellsModel::getSpellsForPlayer(std::string_view playerId) const {
    return match_->getSpells(playerId);
}

std::vector<HandCard> PlayerSpellsModel::getPlayerSpells() const {
    // The id is asked for on each call, so a replay yields player1's hand.
    return getSpellsForPlayer(player_->id());
}

PlayerSpells* PlayerSpellsModel::getPlayerHandObj(std::string_view playerId) const {
    return match_->getPlayerSpells(playerId);
}

}  // namespace client
