#pragma once

#include <array>
#include <cstdint>
#include <vector>

namespace quill {

class Effect;
class ICombatObject;

/// An effect that a piece has without its lying there.
struct ReachingEffect {
    bool operator==(const ReachingEffect&) const = default;

    const Effect* effect;
    std::int32_t times;
};
using ReachingEffects = std::vector<ReachingEffect>;

/// Which effects a piece has from its definition and from other pieces, and which auras it gives to
/// others. EffectReach works it out and keeps it with the piece.
struct EffectSources {
    static constexpr std::uint64_t NEVER = -1;
    enum Aura { FRIENDLY, ENEMY, EVERYTHING };

    const ICombatObject* definition = nullptr;
    ReachingEffects permanent;  // of that definition

    std::uint64_t givenAt = NEVER;  // the count of the board's changes
    ReachingEffects bonuses;        // granted by the definitions of pieces anywhere
    ReachingEffects synergy;        // for friends of the right type
    std::array<ReachingEffects, 3> emitted;

    std::uint64_t aurasAt = NEVER;
    ReachingEffects auras;  // of adjacent units

    /// How often anything of it has changed; most changes of a board leave it as it was.
    std::uint64_t changes = 0;
};

}  // namespace quill
