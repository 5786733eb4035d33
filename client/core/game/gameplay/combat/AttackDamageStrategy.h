#pragma once

#include <cstdint>

#include "core/game/gameplay/map_objects/Piece.h"

namespace client {

/// How hard a piece strikes another, and how hard that one strikes back.
class AttackDamageStrategy {
public:
    std::int32_t getAttackDamage(const Piece& attacker, const Piece& target,
                                 std::int32_t multi = 1) const;
    std::int32_t getAreaDamage(const Piece& attacker, const Piece& target,
                               std::int32_t multi = 1) const;
    /// Of the attacked piece against its attacker; -1 when it doesn't strike back.
    std::int32_t getCounterattackDamage(const Piece& attacker, const Piece& target) const;
    bool hasAttackValue(const Piece& piece) const;
};

}  // namespace client
