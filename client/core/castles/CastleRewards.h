#pragma once

#include "base/BusListener.h"

namespace quill {

class CastleEarnedPopupController;
class Received;
class ShowRewardsFromServer;
class UserCastlesModel;

/// Shows the player which castles the server gives them.
class CastleRewards : public BusListener {
public:
    void postConstruct();

private:
    void onCastle(const Received& reward);

    Inject<CastleEarnedPopupController> popups_;
    Inject<ShowRewardsFromServer> rewards_;
    Inject<UserCastlesModel> castles_;
};

}  // namespace quill
