#pragma once

#include <string_view>

#include "base/Inject.h"
#include "rules/play/combat/AttackRangeStrategy.h"
#include "rules/state/map/BooleanMap2D.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttackDamageStrategy;
class AttributeProvider;
class CombatActionModel;
class EffectsProvider;
class MatchContent;
class MatchModel;
class StealthDisplayStrategy;

/// Whom a piece may attack.
class AttackTargetStrategy {
public:
    /// `forbidPrevTargets` is the answer of isForbidPrevTargets(), for who asks about many targets.
    bool canAttack(const Piece& actor, const Piece& target, bool forbidPrevTargets,
                   bool ignoreRange, bool includeMovement = false) const;
    /// In the order of the pieces given.
    Pieces all(const Piece& actor, bool includeMovement, const Pieces& candidates) const;
    /// The same among all on the board.
    Pieces all(const Piece& actor, bool includeMovement = false) const;
    /// Whether the piece may not strike the same target again with its next action.
    bool isForbidPrevTargets(const Piece& piece) const;
    bool hasStealth(const Piece& target) const;
    /// The tiles that the piece threatens in its next turn.
    BooleanMap2D moveAttackTiles(const Piece& piece) const;

private:
    /// Without a reach, wherever the target stands.
    bool isTarget(const Piece& actor, const Piece& target, bool forbidPrevTargets,
                  const AttackRangeStrategy::Reach* reach) const;
    bool isImmune(const Piece& actor, const Piece& target) const;
    bool isInReach(const Piece& actor, const Piece& target,
                   const AttackRangeStrategy::Reach& reach) const;

    Inject<AttackDamageStrategy> damage_;
    Inject<AttackRangeStrategy> range_;
    Inject<AttributeProvider> attributes_;
    Inject<CombatActionModel> actions_;
    Inject<EffectsProvider> effects_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<StealthDisplayStrategy> stealth_;
};

}  // namespace quill
