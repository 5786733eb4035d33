#include "rules/play/effects/AttackPriority.h"

#include "platform/data/Numbers.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/state/match/CombatObjectModel.h"
#include "rules/state/pieces/ICombatObject.h"

namespace quill {

INJECTABLE(AttackPriority)

std::int32_t AttackPriority::getAttackPriority(const Piece& piece) const {
    const bool strikesLast =
        platform::isOn(effects_->getEffects(piece, "last_strike", EffectFilter::BASIC));
    return isFirstStrike(piece) - strikesLast;
}

bool AttackPriority::isFirstStrike(const Piece& piece) const {
    const ICombatObject* definition = definitions_->getFromInstance(piece);
    return (definition && definition->first_strike) ||
           platform::isOn(effects_->getEffects(piece, "first_strike", EffectFilter::NO_AURA));
}

}  // namespace quill
