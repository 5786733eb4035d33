#include "rules/turns/HandleTreasure.h"

#include "rules/gold/PayInCoins.h"
#include "rules/gold/PlayerResourceModel.h"
#include "rules/match/MatchModel.h"
#include "rules/triggers/CastOnGainGold.h"

namespace quill {

INJECTABLE(HandleTreasure)

Chain<> HandleTreasure::turnBegin(std::string owner) {
    const std::int32_t amount = match_->getTreasureAmount(owner);
    if (amount <= 0) co_return;
    gold_->gainTreasure(owner, -amount);
    co_await coins_->execute({.owner = owner, .amount = amount, .isTreasure = true});
    co_await castOnGain_->activateProcs(owner, amount);
}

}  // namespace quill
