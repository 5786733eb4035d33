#pragma once

#include <cstdint>

#include "core/game/gameplay/map_objects/Piece.h"

namespace client {

class DamageGroup;

/// The damage formula: what is left of a strike after armour, resistance and effects.
class ModifyDamage {
public:
    struct Strike {
        std::int32_t magic = 0;
        std::int32_t physical = 0;
        std::int32_t pure = 0;
    };
    /// `attacker` may be none; `multi` is whole.
    std::int32_t modify(const Strike& strike, const Piece& attacker, const Piece& target,
                        std::int32_t multi = 1) const;
    /// Without what the attacker adds.
    std::int32_t modifyForTargetOnly(const Strike& strike, const Piece& target,
                                     std::int32_t multi = 1) const;
    std::int32_t applyArmor(const Piece& piece, std::int32_t damage) const;
    std::int32_t applyResist(const Piece& piece, std::int32_t damage) const;
    /// Leaves pieces with "resolve" one point of health.
    void activateResolves(DamageGroup& damage) const;
};

}  // namespace client
