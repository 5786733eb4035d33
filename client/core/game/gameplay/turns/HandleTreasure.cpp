/*
 * Turns a player's treasure into coins and then runs the gain triggers, one after the other.
 */
#include "core/game/gameplay/turns/HandleTreasure.h"

#include "core/game/gameplay/effects/castOnEvent/CastOnGainGold.h"
#include "core/game/gameplay/resource/PayInCoins.h"
#include "core/game/gameplay/resource/PlayerResourceModel.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(HandleTreasure)

Chain<> HandleTreasure::turnBegin(std::string owner) {
    const std::int32_t amount = match_->getTreasureAmount(owner);
    if (amount <= 0) co_return;
    // Taken off before the first wait, so it is not counted again meanwhile. A treasure of 5 gives
    // -5 here, then 5 coins.
    gold_->gainTreasure(owner, -amount);
    co_await coins_->execute({.owner = owner, .amount = amount, .isTreasure = true});
    co_await castOnGain_->activateProcs(owner, amount);
}

}  // namespace client
