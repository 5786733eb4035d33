#pragma once

#include <cstdint>

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttributeProvider;
class EffectsProvider;
class HealRangeStrategy;
class MatchContent;
class MatchModel;

/// Whom a piece may heal: whoever gets something by it.
class HealTargetStrategy {
public:
    bool canHeal(const Piece& actor, const Piece& target, bool ignoreRange,
                 bool includeMovement = false) const;
    /// In the order of the pieces given.
    Pieces all(const Piece& actor, bool includeMovement, const Pieces& candidates) const;
    /// The same among all on the board.
    Pieces all(const Piece& actor, bool includeMovement = false) const;
    bool isHealCapable(const Piece& piece) const;
    /// Whether a heal would do anything, also to those around the target.
    bool helps(const Piece& healer, const Piece& target) const;
    /// Whom an area heal reaches besides its target.
    Pieces friendsAround(const Piece& healer, const Piece& target) const;
    /// No more than the target lacks. `multi` is the share that it gets of a full heal.
    std::int32_t getHealAmount(const Piece& healer, const Piece& target, double multi = 1) const;

private:
    Inject<AttributeProvider> attributes_;
    Inject<EffectsProvider> effects_;
    Inject<HealRangeStrategy> range_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
};

}  // namespace quill
