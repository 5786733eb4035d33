/*
 * Derives a player's gold figures from the one maximum in the match data. CaptureAmountStrategy
 * reads it and takes off the reduceGold effects on the player's main base. MaxGoldStrategy gives
 * the plain value for display and the reduced one as the real maximum, so such an effect lowers
 * income and maximum together.
 */
#include "rules/play/hand/MaxGoldStrategy.h"

#include <algorithm>

#include "platform/data/Numbers.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(CaptureAmountStrategy)

std::int32_t CaptureAmountStrategy::getBaseCaptureAmount(std::string_view owner) const {
    const MatchData* state = match_->matchData();
    if (!state) return 0;
    if (owner == match_->current()->player1) return state->player1_maxGold;
    return owner == match_->current()->player2 ? state->player2_maxGold : 0;
}

std::int32_t CaptureAmountStrategy::getGoldEarned(std::string_view owner) const {
    const double reduced = effects_->getEffects(mainBase_->findByOwner(owner), "reduceGold");
    // With a maximum of 5 and effects of 7 this gives 0, not a negative income.
    return std::max(0, platform::toInt32(getBaseCaptureAmount(owner) - reduced));
}

INJECTABLE(MaxGoldStrategy)

std::int32_t MaxGoldStrategy::getDisplayMax(std::string_view owner) const {
    return income_->getBaseCaptureAmount(owner);
}

std::int32_t MaxGoldStrategy::getRealMax(std::string_view owner) const {
    return income_->getGoldEarned(owner);
}

// Goes by the plain value, so reduceGold effects don't change the level.
std::int32_t MaxGoldStrategy::getLevel(std::string_view owner) const {
    const MatchData* state = match_->matchData();
    if (!state) return 0;
    return owner == match_->current()->player1 ? state->player1_maxGold : state->player2_maxGold;
}

bool MaxGoldStrategy::isAtHighestLevel(std::string_view owner) const {
    constexpr std::int32_t HIGHEST = 10;
    return getLevel(owner) >= HIGHEST;
}

}  // namespace quill
