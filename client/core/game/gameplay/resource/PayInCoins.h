#pragma once

#include "core/game/gameplay/show/GoldFeedback.h"
#include "framework/injector/Inject.h"
#include "framework/util/Chain.h"

namespace client {

class MatchModel;
class PlayerResourceModel;

/// Gives a player gold: one for each coin that arrives, and at last what is missing, whatever
/// became of the coins.
class PayInCoins {
public:
    Chain<> execute(CoinFlight flight);

private:
    Inject<GoldFeedback> coins_;
    Inject<PlayerResourceModel> gold_;
    Inject<MatchModel> match_;
};

}  // namespace client
