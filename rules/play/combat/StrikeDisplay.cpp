#include "rules/play/combat/StrikeDisplay.h"

#include "rules/play/combat/DamageDisplay.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/show/FigureMotion.h"
#include "rules/play/specials/AttackLine.h"
#include "rules/play/specials/KnockbackFromAttack.h"
#include "rules/play/specials/PushPiece.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/map/Tile.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/Piece.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

/// Some attackers pull their target one tile closer.
class AttackDrag {
public:
    bool willDrag(const Piece& attacker, const Piece& target) const;
    Chain<> execute(Piece attacker, Piece target);

private:
    Inject<CombatAnimator> animator_;
    Inject<EffectsProvider> effects_;
    Inject<MatchContent> content_;
    Inject<PushPiece> push_;
};

INJECTABLE(AttackDrag)

bool AttackDrag::willDrag(const Piece& attacker, const Piece& target) const {
    const Unit* definition = content_->unit(attacker);
    return definition && definition->drag > 0 &&
           !(effects_->getEffects(target, "knockback_immune", EffectFilter::BASIC) > 0);
}

Chain<> AttackDrag::execute(Piece attacker, Piece target) {
    if (!willDrag(attacker, target)) co_return;
    const double seconds = content_->unit(attacker)->drag / 1000.0;
    co_await animator_->moment(seconds);
    push_->execute(target, AttackLine::pull(target->tile(), attacker->tile()), 1);
}

INJECTABLE(StrikeDisplay)

Chain<> StrikeDisplay::blow(Strike strike) {
    Together impact;
    if (figures_->hasFigure(strike.striking)) animator_->attackAnimation(strike, {}, impact.add());
    if (!strike.isCounterAttack) co_await drag_->execute(strike.striking, strike.struck);
    co_await impact.over();
}

Chain<> StrikeDisplay::impact(std::vector<Strike> strikes) {
    for (const Strike& strike : strikes) knockback_->execute(strike);
    Together displays;
    for (const Strike& strike : strikes) {
        match_->run(damage_->execute(strike.damage), displays.add());
    }
    co_await displays.over();
}

}  // namespace quill
