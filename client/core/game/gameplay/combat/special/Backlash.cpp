/*
 * Makes a strike hurt its own striker: the value of its "backlash" effect joins the strike's
 * damage, and 0 adds no entry.
 */
#include "core/game/gameplay/combat/special/Backlash.h"

#include "core/game/gameplay/combat/Strike.h"
#include "core/game/gameplay/effects/EffectsProvider.h"
#include "platform/data/Numbers.h"

namespace client {

INJECTABLE(Backlash)

void Backlash::execute(const Strike& strike) const {
    const auto damage = platform::toInt32(effects_->getEffects(strike.striking, "backlash"));
    if (damage != 0) strike.damage->add(strike.striking, damage);
}

}  // namespace client
