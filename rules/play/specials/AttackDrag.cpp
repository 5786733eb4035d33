#include "rules/play/specials/AttackDrag.h"

#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/specials/AttackLine.h"
#include "rules/play/specials/PushPiece.h"
#include "rules/state/match/CombatObjectModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

INJECTABLE(AttackDrag)

bool AttackDrag::willDrag(const Piece& attacker, const Piece& target) const {
    const Unit* definition = definitions_->getUnit(attacker);
    return definition && definition->drag > 0 &&
           !(effects_->getEffects(target, "knockback_immune", EffectFilter::BASIC) > 0);
}

Chain<> AttackDrag::execute(Piece attacker, Piece target, Action action) {
    if (!willDrag(attacker, target)) co_return;
    const double seconds = definitions_->getUnit(attacker)->drag / 1000.0;
    co_await answered(
        [&](Done done) { animator_->timedCallback(seconds, action, std::move(done)); });
    push_->execute(target, AttackLine::pull(target->tile(), attacker->tile()), 1);
}

}  // namespace quill
