#pragma once

#include <cstdint>
#include <optional>

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttributeProvider;
class EffectsProvider;
class MatchContent;
class MatchModel;

/// Whether a piece casts for its friends in place of attacking.
class CanHealStrategy {
public:
    bool canSupportCast(const Piece& piece) const;

private:
    Inject<MatchContent> content_;
};

/// Whether a healer reaches a friend. No friend is too close.
class HealRangeStrategy {
public:
    /// The least that holds when the healer may move first.
    bool inMoveAndHealRange(const Piece& actor, const Piece& target) const;
    /// Without a distance, from where the pieces stand.
    bool inRange(const Piece& actor, const Piece& target,
                 std::optional<std::int32_t> distance = {}) const;

private:
    Inject<AttributeProvider> attributes_;
};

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
