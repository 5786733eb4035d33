#include "client/core/friends/InviteRewards.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/TapPause.h"
#include "client/core/rewards/RewardEvent.h"
#include "client/core/rewards/ShowRewardsFromServer.h"

namespace quill {

INJECTABLE(InviteRewards)

void InviteRewards::postConstruct() {
    rewards_->add("fbInviteAccepted", this, &InviteRewards::onInviteAccepted);
}

void InviteRewards::onInviteAccepted(const Received& reward) {
    pause_->begin();
    dialogs_->basic(localeText("fbInvite.friendAccepted", {reward.text("friendName")}));
    send(RewardEvent::SHOWN, reward);
}

}  // namespace quill
