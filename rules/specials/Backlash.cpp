#include "rules/specials/Backlash.h"

#include "platform/data/Numbers.h"
#include "rules/combat/Strike.h"
#include "rules/effects/EffectsProvider.h"

namespace quill {

INJECTABLE(Backlash)

void Backlash::execute(const Strike& strike) const {
    const auto damage = platform::toInt32(effects_->getEffects(strike.striking, "backlash"));
    if (damage != 0) strike.damage->add(strike.striking, damage);
}

}  // namespace quill
