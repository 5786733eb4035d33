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
class EffectsManager;
class EffectsProvider;
class HealTargetStrategy;
class MatchContent;

/// A piece heals a friend, and perhaps those around.
class DoHeal {
public:
    Chain<> execute(Piece healer, Piece target);

private:
    /// Puts the effects of the healer's specials of that name on the pieces.
    Chain<> giveEffects(std::string_view special, Piece healer, Pieces pieces);

    Inject<ChangeHealth> health_;
    Inject<CombatActionModel> actions_;
    Inject<CombatAnimator> animator_;
    Inject<EffectsManager> manager_;
    Inject<EffectsProvider> effects_;
    Inject<HealTargetStrategy> heals_;
    Inject<MatchContent> content_;
};

}  // namespace quill
