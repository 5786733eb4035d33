#pragma once

#include <string>

#include "framework/injector/Inject.h"
#include "framework/util/Chain.h"

namespace client {

class CastOnGainGold;
class MatchModel;
class PayInCoins;
class PlayerResourceModel;

/// Pays out the treasure that a player has gathered.
class HandleTreasure {
public:
    Chain<> turnBegin(std::string owner);

private:
    Inject<CastOnGainGold> castOnGain_;
    Inject<PayInCoins> coins_;
    Inject<MatchModel> match_;
    Inject<PlayerResourceModel> gold_;
};

}  // namespace client
