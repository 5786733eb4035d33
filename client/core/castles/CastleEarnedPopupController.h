#pragma once

#include "client/core/rewards/RewardPopupControllers.h"

namespace quill {

class UserCastlesModel;

/// Brings the player a castle that the server gives them, and shows it.
class CastleEarnedPopupController : public RewardPopupController {
public:
    CastleEarnedPopupController()
        : RewardPopupController(PostMatchPopup::CASTLE_EARNED, Windows::CASTLE_EARNED) {}
    void postConstruct();

private:
    void onCastle(const Received& reward);

    Inject<UserCastlesModel> castles_;
};

}  // namespace quill
