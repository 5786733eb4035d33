#pragma once

#include <cstdint>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/state/actions/Strike.h"

namespace quill {

class ApplyAttackDamage;
class AttackDamageStrategy;
class AttackDrag;
class AttackSpecials;
class CastBeforeDeath;
class CastOnDeath;
class CombatAnimator;
class EffectsManager;
class FigureMotion;
class KnockbackFromAttack;
class MatchContent;
class MatchModel;
class ModifyDamage;
class SetFacingFromAttack;

/// The steps of a strike that are the same in every attack.
class StrikeSteps : public BusListener {
public:
    /// Finds out whom the strike reaches and how hard.
    Strike strike(const Action& action, const Piece& attacker, const Piece& target,
                  std::int32_t damage) const;
    /// The same for the attacked piece. It uses its special attacks only where the content says so.
    Strike strikeBack(const Strike& first, std::int32_t damage) const;
    /// -1 when it doesn't strike back.
    std::int32_t getCounterDamage(const Piece& attacker, const Piece& target) const;

    /// The strike does its damage, after what its victims can still do about it.
    Chain<> land(Strike strike);
    /// Shows the attacker's strike up to its impact; it may pull the target closer.
    Chain<> show(Strike strike);
    /// Pushes the victims away.
    void knockBack(const Strike& strike);
    Chain<> castOnDeath(Strike strike);

private:
    bool usesAbilities(const Strike& strike) const;

    Inject<ApplyAttackDamage> applyDamage_;
    Inject<CombatAnimator> animator_;
    Inject<CastBeforeDeath> castBeforeDeath_;
    Inject<CastOnDeath> castOnDeath_;
    Inject<AttackDamageStrategy> damage_;
    Inject<AttackDrag> drag_;
    Inject<EffectsManager> effects_;
    Inject<MatchContent> content_;
    Inject<SetFacingFromAttack> facing_;
    Inject<FigureMotion> figures_;
    Inject<ModifyDamage> formula_;
    Inject<KnockbackFromAttack> knockback_;
    Inject<MatchModel> match_;
    Inject<AttackSpecials> specials_;
};

}  // namespace quill
