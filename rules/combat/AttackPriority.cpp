/*
 * Ranks a piece by when it strikes, from its definition and its effects.
 */
#include "rules/combat/AttackPriority.h"

#include "platform/data/Numbers.h"
#include "rules/effects/EffectsProvider.h"
#include "rules/pieces/CombatObjectModel.h"
#include "rules/pieces/ICombatObject.h"

namespace quill {

INJECTABLE(AttackPriority)

std::int32_t AttackPriority::getAttackPriority(const Piece& piece) const {
    const bool strikesLast =
        platform::isOn(effects_->getEffects(piece, "last_strike", EffectFilter::BASIC));
    // The flags count as 1 or 0: first strike alone gives 1, last strike alone -1, and both
    // together cancel out to 0.
    return isFirstStrike(piece) - strikesLast;
}

bool AttackPriority::isFirstStrike(const Piece& piece) const {
    const ICombatObject* definition = definitions_->getFromInstance(piece);
    return (definition && definition->first_strike) ||
           platform::isOn(effects_->getEffects(piece, "first_strike", EffectFilter::NO_AURA));
}

}  // namespace quill
