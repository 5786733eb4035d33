#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Inject.h"
#include "rules/state/pieces/BoardAnswer.h"
#include "rules/state/pieces/EffectSources.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class BonusStrategy;
class EffectGivers;
class MatchContent;
class MatchModel;

/// Finds the effects that reach a piece from its definition and from other pieces. It looks again
/// only after something on the board has changed.
class EffectReach {
public:
    /// All but the auras.
    const EffectSources& given(const Piece& piece) const;
    /// Those of adjacent units.
    const ReachingEffects& auras(const Piece& piece) const;
    /// The count of changes of both.
    std::uint64_t changes(const Piece& piece) const;
    /// The effects that the piece always has by its definition.
    std::vector<std::string> permanentNames(const Piece& piece) const;

private:
    static EffectSources& sourcesOf(const Piece& piece);
    /// Null off the board, where no answer holds.
    const BoardCounts* counts(const Piece& piece) const;
    void add(std::string_view effectName, ReachingEffects& list, std::int32_t times = 1) const;
    ReachingEffects permanent(const Piece& piece) const;
    ReachingEffects bonuses(const Piece& piece) const;
    ReachingEffects synergy(const Piece& piece) const;
    /// The auras that the unit gives, from what lies on it and from what it was given.
    void findEmitted(const Piece& unit, EffectSources& sources) const;
    /// The living units that have any.
    const Pieces& emitters() const;

    Inject<BonusStrategy> bonuses_;
    Inject<EffectGivers> givers_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    BoardAnswer<Pieces> emitters_;
};

}  // namespace quill
