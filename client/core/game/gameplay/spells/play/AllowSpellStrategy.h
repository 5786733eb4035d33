#pragma once

#include <string_view>

#include "core/game/gameplay/spells/PlayerSpell.h"

namespace client {

/// Whether the player here may play a card of their hand now.
class AllowSpellStrategy {
public:
    /// Whether the card's own conditions hold.
    bool isPassRestrictions(const HandCard& card) const;
    /// Whether there is anything for it to act on.
    bool hasTargets(const HandCard& card) const;
    bool hasTargetsByName(std::string_view owner, std::string_view cardName,
                          const HandCard& card) const;
    /// Whether the player can pay for it; tells them if not, unless it is silent.
    bool hasCost(const HandCard& card, bool silent = false) const;
};

}  // namespace client
