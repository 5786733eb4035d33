#pragma once

#include <cstdint>
#include <string>

#include "core/game/gameplay/actions/IAction.h"
#include "core/game/gameplay/spells/PlayerSpell.h"
#include "framework/injector/Inject.h"
#include "framework/util/Chain.h"

namespace client {

class AdjustDrawCount;
class DrawCards;
class DrawCountStrategy;

/// Draws the whole cards of a player's draw points.
class DrawCardsFromCount {
public:
    Chain<> fromAction(std::string owner, Action source, PlayerSpell::Mods mods = {});
    /// Pays for the cards with the points, and tells how many there are.
    std::int32_t takeCards(const std::string& owner);

private:
    Inject<AdjustDrawCount> adjust_;
    Inject<DrawCards> draw_;
    Inject<DrawCountStrategy> count_;
};

}  // namespace client
