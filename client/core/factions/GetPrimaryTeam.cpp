/*
 * Reads a player's factions from the current match by their place in the list, 0 being the first;
 * without a match or such a place the name is empty.
 */
#include "client/core/factions/GetPrimaryTeam.h"

#include "rules/match/Match.h"
#include "rules/match/MatchModel.h"

namespace quill {

INJECTABLE(GetPrimaryTeam)

std::string GetPrimaryTeam::team(std::string_view owner, std::size_t place) const {
    const Match* match = match_->current();
    if (!match) return {};
    const auto& teams =
        owner == match->player1 ? match->getPlayer1_teams() : match->getPlayer2_teams();
    return place < teams.size() ? teams[place] : std::string();
}

}  // namespace quill
