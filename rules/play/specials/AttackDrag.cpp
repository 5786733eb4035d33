/*
 * Pulls a target one tile toward its attacker: execute() asks willDrag(), waits for the attacker's
 * drag time and then leaves the move to PushPiece.
 */
#include "rules/play/specials/AttackDrag.h"

#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/specials/AttackLine.h"
#include "rules/play/specials/PushPiece.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

INJECTABLE(AttackDrag)

bool AttackDrag::willDrag(const Piece& attacker, const Piece& target) const {
    const Unit* definition = content_->unit(attacker);
    return definition && definition->drag > 0 &&
           !(effects_->getEffects(target, "knockback_immune", EffectFilter::BASIC) > 0);
}

Chain<> AttackDrag::execute(Piece attacker, Piece target) {
    if (!willDrag(attacker, target)) co_return;
    // The drag value counts thousandths of a second, so 500 waits 0.5. willDrag() has already
    // ruled out a null unit.
    const double seconds = content_->unit(attacker)->drag / 1000.0;
    co_await animator_->moment(seconds);
    // The direction is taken after the wait, from where both stand then: target (4, 2) and
    // attacker (2, 2) give the step (-1, 0).
    push_->execute(target, AttackLine::pull(target->tile(), attacker->tile()), 1);
}

}  // namespace quill
