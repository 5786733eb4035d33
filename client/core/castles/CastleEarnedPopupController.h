#pragma once

#include "client/core/rewards/RewardPopupControllers.h"

namespace quill {

/// The player has a new castle.
class CastleEarnedPopupController : public RewardPopupController {
public:
    CastleEarnedPopupController() : RewardPopupController(PostMatchPopup::CASTLE_EARNED) {}
    void show(const Received& reward) { showInTurn(reward); }

protected:
    void doShow(const Received& reward) override { open(Windows::CASTLE_EARNED, reward); }
};

}  // namespace quill
