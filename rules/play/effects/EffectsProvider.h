#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class Effect;
class EffectReach;
class GatheredEffects;
class MatchContent;
class MatchModel;

/// From where a query takes the effects of a piece.
enum class EffectFilter {
    ALL,
    BASIC,    // what lies on the piece, and what its definition always has
    NO_AURA,  // all but the auras of adjacent units
};

/// Answers what effects do to a piece: those that lie on it, and those that reach it from others.
/// Without a piece, sums are 0, products 1 and lists empty.
class EffectsProvider {
public:
    double getEffects(const Piece& piece, std::string_view kind,
                      EffectFilter filter = EffectFilter::ALL) const;
    /// Whether there is such an effect, and its sum isn't 0.
    bool has(const Piece& piece, std::string_view kind,
             EffectFilter filter = EffectFilter::BASIC) const;
    double getEffectsMultiplicative(const Piece& piece, std::string_view kind,
                                    EffectFilter filter = EffectFilter::ALL) const;
    /// The texts of the kind, by the priority of their effects, then by value; one for each stack.
    std::vector<std::string> getEffectsWithStringValues(
        const Piece& piece, std::string_view kind, EffectFilter filter = EffectFilter::ALL) const;
    /// The sum as it will be after the next turn has begun.
    double getEffectsNextTurn(const Piece& piece, std::string_view kind) const;

    // The live effects that lie on the piece itself.
    bool hasFriendlyAura(const Piece& piece) const;
    PieceEffects getEffectInstances(const Piece& piece, std::string_view effectName) const;
    PieceEffects getEffectInstancesByEffect(const Piece& piece, std::string_view kind) const;
    PieceEffects getAllOnInstance(const Piece& piece) const;
    /// Their definitions, each once; null for one that the match's version doesn't know.
    std::vector<const Effect*> getAll(const Piece& piece) const;
    /// Their names, then those of the effects that the definition always has.
    std::vector<std::string> getAllInclusive(const Piece& piece) const;

private:
    GatheredEffects gather(const Piece& piece, std::string_view kind, EffectFilter filter,
                           std::int32_t minDuration = 1) const;

    Inject<EffectReach> reach_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
};

}  // namespace quill
