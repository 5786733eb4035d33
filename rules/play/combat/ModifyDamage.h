#pragma once

#include <cstdint>
#include <string_view>

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttributeProvider;
class CombatAnimator;
class DamageGroup;
class EffectsProvider;

/// The damage formula: what is left of a strike after armour, resistance and effects.
class ModifyDamage {
public:
    struct Strike {
        std::int32_t magic = 0;
        std::int32_t physical = 0;
        std::int32_t pure = 0;  // nothing but immunity holds it off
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

private:
    bool isHeldOff(const Strike& strike, const Piece& target) const;
    std::int32_t whatGetsThrough(const Strike& strike, const Piece& target,
                                 std::int32_t multi) const;
    std::int32_t physicalPart(std::int32_t damage, const Piece& target, std::int32_t multi) const;
    std::int32_t magicPart(std::int32_t damage, const Piece& target, std::int32_t multi) const;
    std::int32_t scaled(std::int32_t damage, const Piece& target, std::int32_t multi,
                        std::string_view factorKind) const;
    std::int32_t bonusAgainstFrozen(const Piece& attacker, const Piece& target) const;
    std::int32_t ownEffect(const Piece& piece, std::string_view kind) const;

    Inject<CombatAnimator> animator_;
    Inject<AttributeProvider> attributes_;
    Inject<EffectsProvider> effects_;
};

}  // namespace quill
