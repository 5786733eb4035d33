/*
 * Pays out an amount while its coins fly, through a count of missing gold that the coroutine and
 * the coin callback share.
 */
#include "rules/play/hand/PayInCoins.h"

#include <memory>
#include <utility>

#include "rules/play/hand/PlayerResourceModel.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(PayInCoins)

Chain<> PayInCoins::execute(CoinFlight flight) {
    if (flight.amount <= 0) co_return;
    const auto missing = std::make_shared<std::int32_t>(flight.amount);
    const auto payOne = match_->life().guard([this, missing, owner = flight.owner] {
        if (*missing == 0) return;
        --*missing;
        gold_->gainGold(owner, 1, true);
    });
    co_await answered([&](Done done) { coins_->play(flight, payOne, std::move(done)); });
    // Sets the count to 0 as well, so a coin that arrives late pays nothing. Of 5 with 3 arrived,
    // 2 come here.
    gold_->gainGold(flight.owner, std::exchange(*missing, 0), true);
}

}  // namespace quill
