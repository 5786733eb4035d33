#pragma once

#include "base/Inject.h"
#include "rules/state/actions/Refusal.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttackDamageStrategy;
class AttackRangeStrategy;
class AttributeProvider;
class CombatActionStrategy;
class HealRangeStrategy;
class HealTargetStrategy;

/// What keeps a piece from attacking or healing another one: the first thing in the way.
class StrikeRefusal {
public:
    /// For a piece that can't.
    Refusal get(const Piece& actor, const Piece& target) const;

private:
    Refusal ofAttack(const Piece& actor, const Piece& target) const;
    Refusal ofHeal(const Piece& actor, const Piece& target) const;
    bool isFrozen(const Piece& actor) const;

    Inject<AttackDamageStrategy> damage_;
    Inject<AttackRangeStrategy> range_;
    Inject<AttributeProvider> attributes_;
    Inject<CombatActionStrategy> actions_;
    Inject<HealRangeStrategy> healRange_;
    Inject<HealTargetStrategy> heals_;
};

}  // namespace quill
