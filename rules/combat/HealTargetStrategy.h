#pragma once

#include "base/Inject.h"
#include "rules/pieces/Piece.h"

namespace quill {

class CombatObjectModel;
class HealRangeStrategy;
class MatchModel;

/// Whom a piece may heal, be it wounded or not.
class HealTargetStrategy {
public:
    bool canHeal(const Piece& actor, const Piece& target, bool ignoreRange,
                 bool includeMovement = false) const;
    /// In the order of the pieces given.
    Pieces all(const Piece& actor, bool includeMovement, const Pieces& candidates) const;
    /// The same among all on the board.
    Pieces all(const Piece& actor, bool includeMovement = false) const;
    bool isHealCapable(const Piece& piece) const;

private:
    Inject<CombatObjectModel> definitions_;
    Inject<HealRangeStrategy> range_;
    Inject<MatchModel> match_;
};

}  // namespace quill
