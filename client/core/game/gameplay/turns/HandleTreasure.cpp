#include "core/game/gameplay/turns/HandleTreasure.h"

#include "core/game/gameplay/effects/castOnEvent/CastOnGainGold.h"
#include "core/game/gameplay/resource/PlayerResourceModel.h"
#include "core/game/gameplay/show/GoldFeedback.h"
#include "core/game/match/MatchModel.h"

namespace client {

INJECTABLE(HandleTreasure)

Chain<> HandleTreasure::turnBegin(std::string owner) {
    const std::int32_t amount = match_->getTreasureAmount(owner);
    if (amount <= 0) co_return;
    gold_->gainTreasure(owner, -amount);
    co_await answered([&](Done done) {
        const CoinFlight flight{.owner = owner, .amount = amount, .isTreasure = true};
        feedback_->play(
            flight, [this, owner] { gold_->gainGold(owner, 1, true); }, done);
    });
    co_await castOnGain_->activateProcs(owner, amount);
}

}  // namespace client
