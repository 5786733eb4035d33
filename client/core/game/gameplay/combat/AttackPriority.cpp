/*
 * Ranks the strike of a piece as 1, 0 or -1.
 */
#include "core/game/gameplay/combat/AttackPriority.h"

#include "core/game/gameplay/effects/EffectsProvider.h"
#include "core/game/gameplay/map_objects/CombatObjectModel.h"
#include "core/game/gameplay/map_objects/ICombatObject.h"
#include "platform/data/Numbers.h"

namespace client {

INJECTABLE(AttackPriority)

std::int32_t AttackPriority::getAttackPriority(const Piece& piece) const {
    const bool strikesLast =
        platform::isOn(effects_->getEffects(piece, "last_strike", EffectFilter::BASIC));
    // The flags are subtracted as integers: first strike alone gives 1, last strike alone -1, and
    // both together cancel out to 0, the same as neither.
    return isFirstStrike(piece) - strikesLast;
}

bool AttackPriority::isFirstStrike(const Piece& piece) const {
    const ICombatObject* definition = definitions_->getFromInstance(piece);
    // Effects are asked only when the definition is missing or doesn't grant first strike by
    // itself.
    return (definition && definition->first_strike) ||
           platform::isOn(effects_->getEffects(piece, "first_strike", EffectFilter::NO_AURA));
}

}  // namespace client
