#pragma once

#include <cstdint>

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttributeProvider;
class EffectsProvider;
class MatchContent;

/// Whether an attacker reaches a target, and whether the target lets itself be attacked from there.
class AttackRangeStrategy {
public:
    struct Reach {
        std::int32_t nearest = 0;
        std::int32_t farthest = 0;
    };
    /// For who asks about many targets.
    Reach getReach(const Piece& actor, bool includeMovement) const;
    static bool isWithin(const Reach& reach, const Piece& actor, const Piece& target);

    bool inRange(const Piece& actor, const Piece& target) const;
    bool tooFarAway(const Piece& actor, const Piece& target) const;
    bool tooClose(const Piece& actor, const Piece& target) const;

    /// A piece that blocks can't be attacked from the side that it faces.
    bool isBlocked(const Piece& actor, const Piece& target) const;
    bool isBlocking(const Piece& piece) const;
    /// Whether the column lies on that side; for many tiles, after one isBlocking().
    static bool optimizedIsBlockedByPoints(const Piece& target, std::int32_t x, std::int32_t y);

private:
    Inject<AttributeProvider> attributes_;
    Inject<MatchContent> content_;
    Inject<EffectsProvider> effects_;
};

}  // namespace quill
