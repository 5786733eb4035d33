#include "rules/play/combat/StrikeDisplay.h"

#include "rules/play/combat/DamageDisplay.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/show/FigureMotion.h"
#include "rules/play/specials/AttackDrag.h"
#include "rules/play/specials/KnockbackFromAttack.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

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
