#pragma once

#include <cstdint>

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttributeProvider;
class CombatActionModel;

/// Compares what a piece has done in this turn with what it may do. `queued` counts the actions of
/// that kind that already wait for their turn.
class CombatActionStrategy {
public:
    bool hasUsedAllMoves(const Piece& piece, std::int32_t queued = 0) const;
    bool hasUsedAllActions(const Piece& piece, std::int32_t queued = 0) const;
    /// Whether the unit has moves left, and the strength for a step.
    bool canWalk(const Piece& unit) const;
    bool hasUsedMove(const Piece& piece) const;
    bool hasUsedAction(const Piece& piece) const;
    /// Who attacks or heals stays where it is for the rest of the turn.
    void consumeRemainingMovement(const Piece& piece);

private:
    Inject<AttributeProvider> attributes_;
    Inject<CombatActionModel> actions_;
};

}  // namespace quill
