#pragma once

#include <cstdint>

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/actions/IAction.h"
#include "rules/combat/DamageGroup.h"
#include "rules/pieces/Piece.h"

namespace quill {

class AttributeProvider;
class ChangeHealth;
class CombatActionModel;
class CombatAnimator;
class CombatObjectModel;
class EffectsManager;
class EffectsProvider;
class MatchModel;

/// A piece heals a friend, and perhaps those around.
class DoHeal {
public:
    Chain<> execute(Action action, Piece healer, Piece target);
    /// No more than the target lacks. `multi` is the share that it gets of a full heal.
    std::int32_t getHealAmount(const Piece& healer, const Piece& target, double multi = 1) const;

    /// Whether it would do anything.
    bool helps(const Piece& healer, const Piece& target) const;

private:
    Pieces friendsAround(const Piece& healer, const Piece& target) const;
    /// Puts the effects of the healer's specials of that name on the pieces.
    Chain<> giveEffects(Action action, std::string_view special, Piece healer, Pieces pieces);

    Inject<AttributeProvider> attributes_;
    Inject<ChangeHealth> health_;
    Inject<CombatActionModel> actions_;
    Inject<CombatAnimator> animator_;
    Inject<CombatObjectModel> definitions_;
    Inject<EffectsManager> manager_;
    Inject<EffectsProvider> effects_;
    Inject<MatchModel> match_;
};

}  // namespace quill
