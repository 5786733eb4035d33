#pragma once

#include <string_view>
#include <vector>

#include "base/Inject.h"
#include "rules/state/cards/PlayerSpell.h"

namespace quill {

class CurrentPlayer;
class MatchModel;

/// The hands of the current match.
class PlayerSpellsModel {
public:
    /// The player's cards, the newest first.
    std::vector<HandCard> getSpellsForPlayer(std::string_view playerId) const;
    /// Those of the local player.
    std::vector<HandCard> getPlayerSpells() const;

private:
    Inject<CurrentPlayer> player_;
    Inject<MatchModel> match_;
};

}  // namespace quill
