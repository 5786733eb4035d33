#pragma once

#include <string>

#include "base/Chain.h"
#include "base/Inject.h"

namespace quill {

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

}  // namespace quill
