#include "client/core/castles/CastleEarnedPopupController.h"

#include "client/core/castles/UserCastlesModel.h"
#include "client/core/rewards/ShowRewardsFromServer.h"
#include "client/core/store/UserStoreTrackingModel.h"
#include "wire/messages/Rewards.h"

namespace quill {

INJECTABLE(CastleEarnedPopupController)

void CastleEarnedPopupController::postConstruct() {
    RewardPopupController::postConstruct();
    rewards_->add(wire::CastleGift::TYPE, this, &CastleEarnedPopupController::onCastle);
}

void CastleEarnedPopupController::onCastle(const Received& reward) {
    castles_->add(wire::read<wire::CastleGift>(reward).castle);
    show(reward);
    send(StoreTrackingEvent::UPDATED);  // the shop no longer offers it
}

}  // namespace quill
