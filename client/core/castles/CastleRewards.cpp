#include "client/core/castles/CastleRewards.h"

#include "client/core/castles/UserCastlesModel.h"
#include "client/core/rewards/RewardPopupControllers.h"
#include "client/core/rewards/ShowRewardsFromServer.h"
#include "client/core/store/UserStoreTrackingModel.h"

namespace quill {

INJECTABLE(CastleRewards)

void CastleRewards::postConstruct() {
    rewards_->add("castleEarned", this, &CastleRewards::onCastle);
}

void CastleRewards::onCastle(const Received& reward) {
    castles_->add(reward.text("castle"));
    popups_->show(reward);
    send(StoreTrackingEvent::UPDATED);  // the shop no longer offers it
}

}  // namespace quill
