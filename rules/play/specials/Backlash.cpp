/*
 * Adds the striking piece to its own strike's damage group, by its backlash value.
 */
#include "rules/play/specials/Backlash.h"

#include "platform/data/Numbers.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/state/actions/Strike.h"

namespace quill {

INJECTABLE(Backlash)

void Backlash::execute(const Strike& strike) const {
    const auto damage = platform::toInt32(effects_->getEffects(strike.striking, "backlash"));
    // Without backlash the attacker must not appear among the damaged.
    if (damage != 0) strike.damage->add(strike.striking, damage);
}

}  // namespace quill
