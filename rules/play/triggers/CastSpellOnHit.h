#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Chain.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/state/actions/Strike.h"

namespace quill {

class ExecuteSpellsFromList;
class MatchContent;
class SpringTrap;

/// Casts what an attacker casts around its attack, and the traps that its attack springs.
class CastSpellOnHit {
public:
    Chain<> beforeAttack(Piece attacker, Piece target);
    /// After the strike.
    Chain<> execute(Strike strike);

private:
    using Cards = std::vector<std::string>;

    Cards onAttacker(const Piece& attacker, const Piece& target) const;
    Cards onTarget(const Piece& attacker, const Piece& target) const;
    Cards combos(const Piece& attacker) const;
    /// The combo of the attacker's definition, if it is aimed there.
    Cards ownCombo(const Piece& attacker, std::string_view aim) const;
    std::int32_t comboCount(const Piece& attacker) const;
    Cards cards(const Piece& piece, std::string_view kind,
                EffectFilter filter = EffectFilter::NO_AURA) const;
    bool combosComeOnDamage() const;

    Inject<ExecuteSpellsFromList> casts_;
    Inject<EffectsProvider> effects_;
    Inject<MatchContent> content_;
    Inject<SpringTrap> traps_;
};

}  // namespace quill
