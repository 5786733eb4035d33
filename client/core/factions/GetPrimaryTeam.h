#pragma once

#include <string>
#include <string_view>

#include "base/Inject.h"

namespace quill {

class MatchModel;

/// Which factions a player of the match plays. Who is neither player gets those of player 2.
class GetPrimaryTeam {
public:
    std::string getPrimary(std::string_view owner) const { return team(owner, 0); }
    /// Empty for a player with one faction.
    std::string getSecondary(std::string_view owner) const { return team(owner, 1); }

private:
    std::string team(std::string_view owner, std::size_t place) const;

    Inject<MatchModel> match_;
};

}  // namespace quill
