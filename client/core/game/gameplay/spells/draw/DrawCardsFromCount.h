#pragma once

#include <string>

#include "core/game/gameplay/actions/IAction.h"
#include "core/game/gameplay/spells/PlayerSpell.h"
#include "framework/util/Chain.h"

namespace client {

/// Draws the whole cards of a player's draw points.
class DrawCardsFromCount {
public:
    Chain<> fromAction(std::string owner, Action source, PlayerSpell::Mods mods = {});
};

}  // namespace client
