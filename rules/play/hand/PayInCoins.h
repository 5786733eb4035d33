#pragma once

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/play/show/GoldFeedback.h"

namespace quill {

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

}  // namespace quill
