#pragma once

#include <cstdint>

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttackRangeStrategy;
class AttributeProvider;
class EffectsProvider;
class Execute;
class ModifyDamage;

/// How hard a piece strikes another, and how hard that one strikes back.
class AttackDamageStrategy {
public:
    std::int32_t getAttackDamage(const Piece& attacker, const Piece& target,
                                 std::int32_t multi = 1) const;
    /// Of an attacker that reaches more than its target, against one of the others.
    std::int32_t getAreaDamage(const Piece& attacker, const Piece& target,
                               std::int32_t multi = 1) const;
    /// Of the attacked piece against its attacker; -1 when it doesn't strike back.
    std::int32_t getCounterattackDamage(const Piece& attacker, const Piece& target) const;
    bool hasAttackValue(const Piece& piece) const;

private:
    std::int32_t getCounterattackValue(const Piece& defender) const;

    Inject<AttributeProvider> attributes_;
    Inject<EffectsProvider> effects_;
    Inject<Execute> execute_;
    Inject<ModifyDamage> formula_;
    Inject<AttackRangeStrategy> range_;
};

}  // namespace quill
