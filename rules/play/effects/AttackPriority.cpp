/*
 * Ranks how early a piece strikes, from its definition and its effects.
 */
#include "rules/play/effects/AttackPriority.h"

#include "rules/play/effects/EffectsProvider.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/pieces/ICombatObject.h"

namespace quill {

INJECTABLE(AttackPriority)

std::int32_t AttackPriority::getAttackPriority(const Piece& piece) const {
    const bool strikesLast = effects_->has(piece, "last_strike");
    // The booleans subtract as integers: first strike alone gives 1 - 0 = 1, last strike alone 0 -
    // 1 = -1, and both together cancel out to 0.
    return isFirstStrike(piece) - strikesLast;
}

bool AttackPriority::isFirstStrike(const Piece& piece) const {
    return content_->definition(piece).first_strike ||
           effects_->has(piece, "first_strike", EffectFilter::NO_AURA);
}

}  // namespace quill
