#pragma once

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/actions/DamageGroup.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class ChangeHealth;
class CombatActionModel;
class CombatAnimator;
class CombatObjectModel;
class EffectsManager;
class EffectsProvider;
class HealTargetStrategy;
class MatchModel;

/// A piece heals a friend, and perhaps those around.
class DoHeal {
public:
    Chain<> execute(Action action, Piece healer, Piece target);

private:
    /// Puts the effects of the healer's specials of that name on the pieces.
    Chain<> giveEffects(Action action, std::string_view special, Piece healer, Pieces pieces);

    Inject<ChangeHealth> health_;
    Inject<CombatActionModel> actions_;
    Inject<CombatAnimator> animator_;
    Inject<CombatObjectModel> definitions_;
    Inject<EffectsManager> manager_;
    Inject<EffectsProvider> effects_;
    Inject<HealTargetStrategy> heals_;
    Inject<MatchModel> match_;
};

}  // namespace quill
