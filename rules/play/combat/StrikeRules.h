#pragma once

#include "base/Inject.h"
#include "rules/state/actions/Refusal.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttackDamageStrategy;
class AttackRangeStrategy;
class AttackTargetStrategy;
class AttributeProvider;
class CanHealStrategy;
class CombatActionStrategy;
class HealRangeStrategy;
class HealTargetStrategy;

/// Whom a piece may attack or heal, and what keeps it from that.
class StrikeRules {
public:
    /// Whether the piece does either at all.
    bool hasAction(const Piece& piece) const;
    /// From where it stands, or wherever the two stand.
    bool allows(const Piece& actor, const Piece& target, bool ignoreRange = false) const;
    /// For a piece that can't: the first thing in the way.
    Refusal getRefusal(const Piece& actor, const Piece& target) const;

private:
    Refusal ofAttack(const Piece& actor, const Piece& target) const;
    Refusal ofHeal(const Piece& actor, const Piece& target) const;
    bool isFrozen(const Piece& actor) const;

    Inject<AttackDamageStrategy> damage_;
    Inject<AttackRangeStrategy> range_;
    Inject<AttackTargetStrategy> attacks_;
    Inject<AttributeProvider> attributes_;
    Inject<CanHealStrategy> support_;
    Inject<CombatActionStrategy> actions_;
    Inject<HealRangeStrategy> healRange_;
    Inject<HealTargetStrategy> heals_;
};

/// Whether a piece still has something to do from where it stands.
class HasTargetsStrategy {
public:
    bool hasTargets(const Piece& piece) const;

private:
    Inject<AttackTargetStrategy> attacks_;
    Inject<CombatActionStrategy> actions_;
    Inject<HealTargetStrategy> heals_;
};

}  // namespace quill
