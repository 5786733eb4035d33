/*
 * Pulls a struck piece one tile toward its attacker after a delay. The definition's drag value is
 * both the switch and the delay in milliseconds.
 */
#include "core/game/gameplay/combat/special/AttackDrag.h"

#include "core/game/gameplay/combat/special/AttackLine.h"
#include "core/game/gameplay/combat/special/PushPiece.h"
#include "core/game/gameplay/effects/EffectsProvider.h"
#include "core/game/gameplay/map_objects/CombatObjectModel.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/gameplay/map_objects/Unit.h"
#include "core/game/gameplay/show/CombatAnimator.h"

namespace client {

INJECTABLE(AttackDrag)

bool AttackDrag::willDrag(const Piece& attacker, const Piece& target) const {
    const Unit* definition = definitions_->getUnit(attacker);
    return definition && definition->drag > 0 &&
           !(effects_->getEffects(target, "knockback_immune", EffectFilter::BASIC) > 0);
}

Chain<> AttackDrag::execute(Piece attacker, Piece target, Action action) {
    if (!willDrag(attacker, target)) co_return;
    // Dividing by 1000.0 keeps the fraction: a drag of 250 waits 0.25 seconds.
    const double seconds = definitions_->getUnit(attacker)->drag / 1000.0;
    co_await answered(
        [&](Done done) { animator_->timedCallback(seconds, action, std::move(done)); });
    // The tiles are read after the wait, so the pull follows where both pieces stand by then.
    push_->execute(target, AttackLine::pull(target->tile(), attacker->tile()), 1);
}

}  // namespace client
