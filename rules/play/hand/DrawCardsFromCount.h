#pragma once

#include <cstdint>
#include <string>

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/cards/PlayerSpell.h"

namespace quill {

class AdjustDrawCount;
class DrawCards;
class DrawCountStrategy;

/// Draws the whole cards of a player's draw points.
class DrawCardsFromCount {
public:
    // For a player who gets more points.
    Chain<> fromAction(std::string owner, Action source, std::int32_t points,
                       PlayerSpell::Mods mods);
    /// Pays for the cards with the points, and tells how many there are.
    std::int32_t takeCards(const std::string& owner, std::int32_t points);

    /// Whether a part of a card waits for the rest.
    bool hasPart(std::string_view owner) const;

private:
    Inject<AdjustDrawCount> adjust_;
    Inject<DrawCards> draw_;
    Inject<DrawCountStrategy> count_;
};

}  // namespace quill
