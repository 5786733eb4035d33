#pragma once

#include <string_view>

#include "core/game/gameplay/map/Tile.h"
#include "core/game/gameplay/map_objects/Piece.h"
#include "core/game/gameplay/spells/PlayerSpell.h"
#include "core/game/gameplay/spells/targetting/SpellTargetInfo.h"

namespace client {

/// What a card may be aimed at.
class SpellTargetStrategy {
public:
    SpellTargetInfo getTargetInfo(std::string_view cardName) const;
    Pieces getSpellTargets(std::string_view cardName, const HandCard& card,
                           std::string_view userId) const;
    bool canBeSpellTarget(std::string_view cardName, const HandCard& card, const Piece& target,
                          std::string_view userId) const;
    bool canBeSpellAreaTarget(std::string_view cardName, Tile tile, std::string_view owner,
                              const SpellTargetInfo* info = nullptr) const;
    /// For a test of the whole board: works the rally rule out once.
    void cacheRallyPoints(std::string_view cardName, std::string_view userId);
    void clearRallyCache();
    static bool isInstantPlayUnit(const SpellTargetInfo& info);
};

}  // namespace client
