/*
 * Passes hand look-ups on to MatchModel without requiring a hand, so an unknown player or a
 * missing match gives an empty list.
 */
#include "rules/state/match/PlayerSpellsModel.h"

#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(PlayerSpellsModel)

std::vector<HandCard> PlayerSpellsModel::getSpellsForPlayer(std::string_view playerId) const {
    return match_->getSpells(playerId);
}

std::vector<HandCard> PlayerSpellsModel::getPlayerSpells() const {
    return getSpellsForPlayer(player_->id());
}

}  // namespace quill
