#pragma once

#include <cstdint>
#include <optional>

#include "base/Inject.h"
#include "rules/state/actions/Strike.h"

namespace quill {

class AttackDamageStrategy;
class AttackSpecials;
class Backlash;
class EffectsManager;
class MatchContent;
class MatchModel;
class ModifySpellModel;
class SetFacingFromAttack;

/// Works out whom a strike reaches and how hard, before anybody is hurt.
class PlanStrike {
public:
    /// Begins an attack, by which a hidden attacker shows itself.
    Strike begin(const Action& action, const Piece& attacker, const Piece& target);
    /// The attacker's strike as the board is now, which an earlier one has changed.
    Strike strike(const Action& action, const Piece& attacker, const Piece& target) const;
    /// The attacker turns to its target; some hurt themselves.
    void strikeOut(const Strike& strike) const;
    /// Nothing for a target that can't.
    std::optional<Strike> strikeBack(const Strike& first) const;

private:
    Strike make(const Action& action, const Piece& attacker, const Piece& target,
                std::int32_t damage) const;

    Inject<AttackDamageStrategy> damage_;
    Inject<AttackSpecials> specials_;
    Inject<Backlash> backlash_;
    Inject<EffectsManager> effects_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<ModifySpellModel> cards_;
    Inject<SetFacingFromAttack> facing_;
};

}  // namespace quill
