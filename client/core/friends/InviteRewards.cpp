/*
 * Registers for one kind of reward from the server, the accepted invitation. When it comes, the
 * player sees a dialog with the friend's name.
 */
#include "client/controller/BusDispatcher.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/TapPause.h"
#include "client/core/rewards/RewardEvent.h"
#include "client/core/rewards/ShowRewardsFromServer.h"

namespace quill {

/// Tells the player that somebody whom they have invited plays now.
class InviteRewards : public BusDispatcher {
public:
    void postConstruct();

private:
    void onInviteAccepted(const Received& reward);

    Inject<DialogPopupController> dialogs_;
    Inject<ShowRewardsFromServer> rewards_;
    Inject<TapPause> pause_;
};

INJECTABLE(InviteRewards)

void InviteRewards::postConstruct() {
    rewards_->add("fbInviteAccepted", this, &InviteRewards::onInviteAccepted);
}

void InviteRewards::onInviteAccepted(const Received& reward) {
    pause_->begin();
    dialogs_->basic(localeText("fbInvite.friendAccepted", {reward.text("friendName")}));
    // The dialog call doesn't wait for the player, so this goes out without regard to when the
    // dialog is closed.
    send(RewardEvent::SHOWN, reward);
}

}  // namespace quill
